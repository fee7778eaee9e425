#include "core/Runtime/Utils/DestroyWithDelay.h"

namespace JXT::Utility {

void DestroyWithDelay::OnStart() { Destroy(object(), seconds); }

}  // namespace JXT::Utility
