#include "engine/scene/UserDataFolder.h"

namespace orvanta {

std::string UserDataFolder() {
    const char* data = std::getenv("XDG_DATA_HOME");
    if (data && *data == '/') return std::string(data) + "/orvanta";
    const char* home = std::getenv("HOME");
    return std::string(home && *home == '/' ? home : "/tmp") + "/.local/share/orvanta";
}

std::string DataFolderFor(const std::string& wish) {
    std::string folder = std::filesystem::absolute(wish.empty() ? UserDataFolder() : wish).lexically_normal().string();
    while (folder.size() > 1 && folder.back() == '/') folder.pop_back();
    return folder;
}

} // namespace orvanta
