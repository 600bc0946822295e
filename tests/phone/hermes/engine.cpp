// Hermes as a program: it runs the files that it is given, and then lives by lines of text. Each line of its input is a
// message to the app's side, each line of its output one from there. "!" begins the answer to what that side waits for.
#include <hermes/hermes.h>

#include <deque>
#include <fstream>
#include <iostream>
#include <sstream>

namespace jsi = facebook::jsi;

namespace {

class File : public jsi::Buffer {
 public:
  explicit File(const std::string &path) {
    std::ostringstream text;
    text << std::ifstream(path, std::ios::binary).rdbuf();
    content_ = text.str();
  }
  size_t size() const override { return content_.size(); }
  const uint8_t *data() const override { return reinterpret_cast<const uint8_t *>(content_.data()); }

 private:
  std::string content_;
};

std::deque<std::string> postponed;

bool readLine(std::string &line) {
  if (postponed.empty()) return bool(std::getline(std::cin, line));
  line = std::move(postponed.front());
  postponed.pop_front();
  return true;
}

jsi::Value send(jsi::Runtime &rt, const jsi::Value &, const jsi::Value *values, size_t) {
  std::cout << values[0].asString(rt).utf8(rt) << std::endl;
  return jsi::Value::undefined();
}

/** Sends a message and stands still until its answer is there. What else comes meanwhile is handled afterwards. */
jsi::Value ask(jsi::Runtime &rt, const jsi::Value &self, const jsi::Value *values, size_t count) {
  send(rt, self, values, count);
  for (std::string line; std::getline(std::cin, line); postponed.push_back(std::move(line)))
    if (line[0] == '!') return jsi::String::createFromUtf8(rt, line.substr(1));
  std::_Exit(0);
}

/** An error that nobody caught goes where React Native's native side brings it. */
template <typename Work>
void run(jsi::Runtime &engine, Work work) {
  try {
    work();
    engine.drainMicrotasks();
  } catch (const jsi::JSError &error) {
    engine.global().getPropertyAsFunction(engine, "phoneFail").call(engine, error.value());
  }
}

} // namespace

int main(int count, char **files) {
  std::ios::sync_with_stdio(false);
  // The same settings as in React Native's `HermesInstance.cpp`.
  auto engine = facebook::hermes::makeHermesRuntime(hermes::vm::RuntimeConfig::Builder().withMicrotaskQueue(true).build());
  auto &rt = *engine;

  auto host = jsi::Object(rt);
  auto add = [&](const char *name, jsi::HostFunctionType function) {
    auto id = jsi::PropNameID::forAscii(rt, name);
    host.setProperty(rt, id, jsi::Function::createFromHostFunction(rt, id, 1, std::move(function)));
  };
  add("send", send);
  add("ask", ask);
  rt.global().setProperty(rt, "phoneHost", host);

  for (int at = 1; at < count; at++)
    run(rt, [&] { rt.evaluateJavaScript(std::make_shared<File>(files[at]), files[at]); });

  auto receive = rt.global().getPropertyAsFunction(rt, "phoneReceive");
  for (std::string line; readLine(line);)
    run(rt, [&] { receive.call(rt, jsi::String::createFromUtf8(rt, line)); });
  // The system takes the memory back faster than the engine would clean it up.
  std::_Exit(0);
}
