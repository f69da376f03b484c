#include "engine/scene/UserDataFolder.h"

#include "engine/base/Error.h"

#include <pwd.h>
#include <unistd.h>

namespace orvanta {

// A folder for temporary files would lose the game with the next start of the machine.
static std::string Home() {
    const passwd* user = getpwuid(getuid());
    for (const char* home : {std::getenv("HOME"), user ? user->pw_dir : nullptr})
        if (home && *home == '/') return home;
    throw Error("There is no home folder to keep the game in. Set HOME, or name a folder with --data.");
}

std::string UserDataFolder() {
    const char* data = std::getenv("XDG_DATA_HOME");
    if (data && *data == '/') return std::string(data) + "/orvanta";
    return Home() + "/.local/share/orvanta";
}

std::string DataFolderFor(const std::string& wish) {
    std::string folder = std::filesystem::absolute(wish.empty() ? UserDataFolder() : wish).lexically_normal().string();
    while (folder.size() > 1 && folder.back() == '/') folder.pop_back();
    return folder;
}

} // namespace orvanta
