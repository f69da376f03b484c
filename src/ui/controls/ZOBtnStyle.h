#pragma once

#include "engine/motion/AnimatorController.h"
#include "ui/text/ZoFontStyle.h"

namespace orvanta {

// How a button looks in one state.
struct ZOBtnStateDescBase {
    Handle<Sprite> MainSprite; // of its border
    Color MainColor{1, 1, 1, 1}, BorderColor{1, 1, 1, 1};
};
BOOST_DESCRIBE_STRUCT(ZOBtnStateDescBase, (), (MainSprite, MainColor, BorderColor))

// A family of buttons: what lies over what, the label's styles and the click sound. content/settings/ButtonStyles
// holds the game's.
class ZOBtnStyle : public DataAsset {
public:
    enum class BtnTypeENUM : int32_t { SpriteSwap = 0, ColorTint = 1, MultiLayer = 2 }; // the last alone makes parts
    enum class BtnLayerPartENUM : int32_t { Tile = 0, Border = 1, Text = 2, Content = 3 };
    enum class BtnSoundPresetENUM : int32_t { None = 0, Default = 1 };
    BOOST_DESCRIBE_NESTED_ENUM(BtnTypeENUM, SpriteSwap, ColorTint, MultiLayer)
    BOOST_DESCRIBE_NESTED_ENUM(BtnLayerPartENUM, Tile, Border, Text, Content)
    BOOST_DESCRIBE_NESTED_ENUM(BtnSoundPresetENUM, None, Default)
    static constexpr std::string_view PART_BORDER_NAME = "border", PART_BACKGROUND_MASK_NAME = "bkg_mask",
                                      PART_BACKGROUND_TILE_NAME = "bkg_tile", PART_TEXT_NAME = "Text",
                                      PART_OFFSET_COLLIDER_NAME = "offset_collider";

    ~ZOBtnStyle() override;
    BtnTypeENUM BtnType = BtnTypeENUM::MultiLayer;
    bool UseTextField = false, UseSpesialContainer = false;
    ZOBtnStateDescBase NormalState, HiglightedState, PressedState, DisabledState;
    Handle<ZoFontStyle> ZoFontStyleCommonState, ZoFontStyleDisableState;
    BtnSoundPresetENUM BtnSoundPreset = BtnSoundPresetENUM::Default;
    std::string BtnSoundNameOverride;
    float PressedStateOffset = 0;
    bool UseTileBack = true;
    Vector4 TileTransformRectOffset; // left, top, right, bottom
    Handle<Sprite> TileSprite, MaskSprite;
    bool StretchedBtn = true; // its pictures keep their corners
    Handle<AnimatorController> OverrideController;
    std::vector<BtnLayerPartENUM> LayerOrder; // back to front; empty: in the order of their numbers

    static std::string_view SoundOf(BtnSoundPresetENUM preset, std::string_view nameOverride);
    BOOST_DESCRIBE_CLASS(ZOBtnStyle, (DataAsset),
                         (BtnType, UseTextField, UseSpesialContainer, NormalState, HiglightedState, PressedState,
                          DisabledState, ZoFontStyleCommonState, ZoFontStyleDisableState, BtnSoundPreset,
                          BtnSoundNameOverride, PressedStateOffset, UseTileBack, TileTransformRectOffset, TileSprite,
                          MaskSprite, StretchedBtn, OverrideController, LayerOrder),
                         (), ())
};

} // namespace orvanta
