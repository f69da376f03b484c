#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class ZoSpriteAtlas : public DataAsset { // sprites by name, in any letter case
public:
    std::string tag;
    std::vector<Handle<Sprite>> sprites;
    Handle<Sprite> GetSprite(std::string_view name); // none when it has no such one
    void Initialize();
    BOOST_DESCRIBE_CLASS(ZoSpriteAtlas, (), (tag, sprites), (), ())

private:
    std::unordered_map<std::string, size_t> nameToIndex;
};

} // namespace orvanta
