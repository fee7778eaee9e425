#pragma once

#include <string>
#include <string_view>

namespace engine {

// Settings that last: a value under a key. Read as another type than it was written, a value gives
// the default. A file of settings that can't be read is moved aside, and they begin anew.
namespace Store {
int GetInt(std::string_view key, int otherwise = 0);
float GetFloat(std::string_view key, float otherwise = 0);
std::string GetText(std::string_view key, std::string_view otherwise = "");
void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
void SetText(std::string_view key, std::string_view value);
bool Has(std::string_view key);
void Delete(std::string_view key);
void DeleteAll();
void Save();         // also when the program pauses or quits
bool SavingFails();  // when it was done last: the disk is full, say
}  // namespace Store

}  // namespace engine
