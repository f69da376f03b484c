#pragma once

namespace orvanta {

class TextureDownloadManager {}; // remote pictures, each loaded once

} // namespace orvanta
