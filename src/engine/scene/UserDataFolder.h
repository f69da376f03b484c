#pragma once

namespace orvanta {

std::string UserDataFolder();                       // where the program keeps its data unless told otherwise
std::string DataFolderFor(const std::string& wish); // absolute, without a slash at its end; "" wishes the user's own

} // namespace orvanta
