#pragma once

namespace orvanta {

class TTSManager {}; // speaks the lines of dialogues

} // namespace orvanta
