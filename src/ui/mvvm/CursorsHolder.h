/*
 * A data asset that hands out cursor textures by name, with the normal cursor's name as a
 * constant.
 */
#pragma once

#include "engine/draw/Texture.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class CursorsHolder : public DataAsset {
public:
    static constexpr std::string_view NORMAL_CURSOR_NAME = "normal";
    Handle<Texture2D> GetCursorByName(std::string_view name) const;
};

} // namespace orvanta
