#include "core/Runtime/Services/CatchedException.h"

namespace JXT {

CatchedException::CatchedException(std::string_view prefix, const std::exception_ptr& e) {
  try {
    std::rethrow_exception(e);
  } catch (const std::exception& caught) {
    const std::string type = ReadableTypeName(typeid(caught).name());
    const size_t scope = type.rfind("::");
    _message = Join(prefix, " ", scope == std::string::npos ? type : type.substr(scope + 2), " - ",
                    caught.what());
  } catch (...) {
    _message = Join(prefix, " something that is no exception");
  }
}

void CatchedException::Log(std::string_view prefix) {
  const CatchedException caught(prefix, std::current_exception());
  WriteLog(LogLevel::Exception, Join(caught.what(), "\n^^^"));
}

}  // namespace JXT
