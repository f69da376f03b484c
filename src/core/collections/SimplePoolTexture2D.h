#pragma once

#include "engine/draw/Texture.h"

namespace orvanta {

// Textures by name, up to a number: the oldest one goes first, however often it was fetched.
class SimplePoolTexture2D {
public:
    explicit SimplePoolTexture2D(int32_t max_elements) : _max_elements(max_elements) {}
    void Add(std::string_view key, Handle<Texture2D> item); // a name that is there keeps its texture
    Handle<Texture2D> Fetch(std::string_view key) const;

private:
    const int32_t _max_elements;
    std::deque<std::pair<std::string, Handle<Texture2D>>> _pool;
};

} // namespace orvanta
