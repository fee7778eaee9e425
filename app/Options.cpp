#include "app/Options.h"

#include "engine/Player.h"
#include "engine/base/Texts.h"

namespace {

template <class T>
T Taken(const std::optional<T>& value, const std::string& refusal) {
  if (!value) throw Options::Refusal(refusal);
  return *value;
}

void ReadSize(const std::string& size, Options& options) {
  constexpr int kLargest = 8192;
  const size_t x = size.find('x');
  options.width = WholeTextAs<int>(size.substr(0, x)).value_or(0);
  options.height = x == std::string::npos ? 0 : WholeTextAs<int>(size.substr(x + 1)).value_or(0);
  if (std::min(options.width, options.height) <= 0 ||
      std::max(options.width, options.height) > kLargest) {
    throw Options::Refusal(size + " is no size; 1024x768 is one.");
  }
}

void ReadSteps(const std::string& text, Options& options) {
  std::istringstream steps(text);
  for (std::string step; std::getline(steps >> std::ws, step, ';');) {
    const std::string refusal = Player::Refusal(step);
    if (!refusal.empty()) throw Options::Refusal(refusal);
    options.steps.push_back(step);
  }
}

void ReadStored(const std::string& text, Options& options) {
  const size_t sign = text.find('=');
  if (sign == 0 || sign == std::string::npos) {
    throw Options::Refusal(text + " is no stored value; KEY=VALUE is one.");
  }
  options.stored.emplace_back(text.substr(0, sign), text.substr(sign + 1));
}

}  // namespace

Options Options::Read(const std::vector<std::string>& words) {
  Options options;
  std::string needsHeadless;
  for (size_t i = 0; i < words.size(); ++i) {
    const std::string& option = words[i];
    options.onlyStarts = options.onlyStarts && option == "--full-screen";
    auto value = [&]() -> const std::string& {
      if (++i == words.size()) throw Refusal(option + " needs a value; --help tells more.");
      return words[i];
    };
    if (option == "--help") {
      options.help = true;
    } else if (option == "--list-scenes") {
      options.listScenes = true;
    } else if (option == "--scenes") {
      options.sceneRoots.push_back(value());
    } else if (option == "--scene") {
      options.start.scene = value();
    } else if (option == "--patient") {
      options.start.patient = value();
    } else if (option == "--need") {
      options.start.need = value();
    } else if (option == "--set") {
      ReadStored(value(), options);
    } else if (option == "--seed") {
      const std::string& seed = value();
      options.seed = Taken(WholeTextAs<uint64_t>(seed), seed + " is no seed; 7 is one.");
    } else if (option == "--seconds") {
      const std::string& time = value();
      options.seconds = Taken(ReadSeconds(time), time + " is no number of seconds; 1.5 is one.");
    } else if (option == "--until-scene") {
      options.untilScene = value();
    } else if (option == "--full-screen") {
      options.fullScreen = true;
    } else if (option == "--phone") {
      options.phone = true;
    } else if (option == "--development") {
      options.development = true;
    } else if (option == "--headless") {
      options.headless = true;
    } else {
      needsHeadless = option;
      if (option == "--do") {
        ReadSteps(value(), options);
      } else if (option == "--picture") {
        options.picture = value();
      } else if (option == "--trace") {
        options.trace = value();
      } else if (option == "--size") {
        ReadSize(value(), options);
      } else {
        throw Refusal(option + " is no option; --help tells which there are.");
      }
    }
  }
  if (!needsHeadless.empty() && !options.headless) {
    throw Refusal(needsHeadless + " works only with --headless.");
  }
  return options;
}
