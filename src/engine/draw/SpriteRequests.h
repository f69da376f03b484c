// Sprites on templates whose atlas is not loaded: who is shown asks for it.
#pragma once

#include "engine/draw/Sprite.h"

namespace orvanta {

class SpriteRequests {
public:
    static void Ask(Sprite& sprite, const std::string& tag);
    static void Raise(); // once a frame: what was asked since, or before anybody listened

private:
    struct Request;
    static std::vector<std::unique_ptr<Request>>& All(); // they stay: a binder may be called at any time
};

} // namespace orvanta
