#pragma once

namespace orvanta {

// Gives an absolute path without a slash at its end. The wish "" is for the user's own folder.
std::string UserDataFolder(); // The program keeps its data here unless it is told of another folder.
std::string DataFolderFor(const std::string& wish);

} // namespace orvanta
