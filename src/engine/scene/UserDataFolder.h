#pragma once

namespace orvanta {

std::string UserDataFolder(); // The program keeps its data here unless it is told of another folder.
std::string DataFolderFor(const std::string& wish); // absolute, without a slash at its end; "" wishes the user's own

} // namespace orvanta
