#pragma once

namespace orvanta {

class ChatsHelper {}; // squad and global chat for the screens

} // namespace orvanta
