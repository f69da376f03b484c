#pragma once

namespace orvanta {

std::string UserDataFolder(); // The program keeps its data here unless it is told of another folder.

} // namespace orvanta
