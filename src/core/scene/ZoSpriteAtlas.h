#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

// Finds sprites by name, in any letter case.
class ZoSpriteAtlas : public DataAsset {
public:
    std::string tag;
    std::vector<Handle<Sprite>> sprites;
    // Gives none when it has no such one.
    Handle<Sprite> GetSprite(std::string_view name);
    void Initialize();
    BOOST_DESCRIBE_CLASS(ZoSpriteAtlas, (), (tag, sprites), (), ())

private:
    std::unordered_map<std::string, size_t> nameToIndex;
};

} // namespace orvanta
