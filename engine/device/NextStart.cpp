#include "engine/device/NextStart.h"

#include <sys/socket.h>
#include <sys/stat.h>
#include <sys/un.h>
#include <unistd.h>

#include <cstddef>
#include <cstring>

#include "engine/base/Log.h"
#include "engine/base/Resources.h"

namespace engine::NextStart {
namespace {

int listener = -1;  // open until the program ends

// A socket that lies in no folder, so nothing is left of it; its name tells the store.
struct Meeting {
  Meeting() {
    struct stat folder{};
    stat(Folders::Persistent().c_str(), &folder);
    const std::string name = Join("hospital-", folder.st_dev, "-", folder.st_ino);
    address.sun_family = AF_UNIX;
    std::memcpy(address.sun_path + 1, name.data(), name.size());
    size = static_cast<socklen_t>(offsetof(sockaddr_un, sun_path) + 1 + name.size());
  }
  const sockaddr* place() const { return reinterpret_cast<const sockaddr*>(&address); }

  int socket = ::socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
  sockaddr_un address{};
  socklen_t size;
};

}  // namespace

void Listen() {
  const Meeting meeting;
  const bool listens =
      bind(meeting.socket, meeting.place(), meeting.size) == 0 && listen(meeting.socket, 4) == 0;
  listens ? void(listener = meeting.socket) : void(close(meeting.socket));
}

bool Heard() {
  const int guest = listener < 0 ? -1 : accept(listener, nullptr, nullptr);
  if (guest >= 0) close(guest);
  return guest >= 0;
}

bool ShowTheFirst() {
  const Meeting meeting;
  const bool met = connect(meeting.socket, meeting.place(), meeting.size) == 0;
  close(meeting.socket);
  return met;
}

}  // namespace engine::NextStart
