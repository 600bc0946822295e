import { Text } from 'react-native';

/** The emptiest app of the same framework: what ours is measured against. */
export default function Blank() {
  return <Text>Chats</Text>;
}
