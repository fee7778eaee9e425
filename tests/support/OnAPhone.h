#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <string_view>
#include <vector>

#include "engine/device/Device.h"

namespace engine {

// The tests of these suites are about a phone:
//
//   const OnAPhone kSuites{"Ads", "Rating"};
class OnAPhone {
 public:
  OnAPhone(std::initializer_list<std::string_view> suites) {
    testing::UnitTest::GetInstance()->listeners().Append(new Listener(suites));
  }

 private:
  struct Listener : testing::EmptyTestEventListener {
    explicit Listener(std::vector<std::string_view> names) : suites(std::move(names)) {}
    void OnTestStart(const testing::TestInfo& test) override {
      std::string_view suite = test.test_suite_name();
      suite.remove_prefix(suite.rfind('/') + 1);  // of what instantiates it
      if (std::ranges::count(suites, suite) > 0) Device::SetPlatform(Platform::Android);
    }
    std::vector<std::string_view> suites;
  };
};

}  // namespace engine
