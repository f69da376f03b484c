/*
 * Defines the kinds of glow a unit can have and the settings asset that gives each kind its
 * colours. A row holds resting colours and culmination colours, and a lookup by kind returns them
 * as two pairs of fill and rim. Two further calls put the resting colours on an object drawn for
 * the UI and take them off, without a controller and so without a pulse.
 */
#pragma once

#include "engine/scene/DataAsset.h"

namespace orvanta {

class SceneObject;
struct HighlightColorPair;

// The numbers are given one by one and 12 is left out, so the later kinds don't follow from their
// position. Keep the existing numbers when adding a kind.
enum class BUFF_HIGHLIGHT_TYPE_ENUM : int32_t { // why a unit glows
    NONE = 0,
    RANGE = 1,
    AGRO = 2,
    WRAITH = 3,
    STASIS = 4,
    DIRTY_BOMB = 5,
    VODED_AURA = 6,
    HI_LVL_0 = 7,
    HI_LVL_1 = 8,
    HI_LVL_2 = 9,
    HERO_MELEE = 10,
    HERO_RANGE = 11,
    VODED_AURA_SKIN_1 = 13,
    VODED_AURA_SKIN_2 = 14,
    VODED_AURA_SKIN_3 = 15,
    VODED_AURA_SKIN_4 = 16,
    VODED_AURA_SKIN_5 = 17,
    HERO_PROMETHEUS_ROCKET_LAUNCHER = 18,
    HERO_PROMETHEUS_HEALLER = 19,
    HERO_PROMETHEUS_GAS = 20,
    HERO_PROMETHEUS_EMP = 21,
    HERO_HELIOS = 22
};
// A new kind has to be added here too, or its name is unknown to code that reads the description.
BOOST_DESCRIBE_ENUM(BUFF_HIGHLIGHT_TYPE_ENUM, NONE, RANGE, AGRO, WRAITH, STASIS, DIRTY_BOMB, VODED_AURA, HI_LVL_0,
                    HI_LVL_1, HI_LVL_2, HERO_MELEE, HERO_RANGE, VODED_AURA_SKIN_1, VODED_AURA_SKIN_2, VODED_AURA_SKIN_3,
                    VODED_AURA_SKIN_4, VODED_AURA_SKIN_5, HERO_PROMETHEUS_ROCKET_LAUNCHER, HERO_PROMETHEUS_HEALLER,
                    HERO_PROMETHEUS_GAS, HERO_PROMETHEUS_EMP, HERO_HELIOS)

class BuffHighlightColorSchemeHolder : public DataAsset { // the colours of each glow
public:
    using BUFF_HIGHLIGHT_TYPE_ENUM = orvanta::BUFF_HIGHLIGHT_TYPE_ENUM;
    static constexpr std::string_view INSTANCE_PATH = "Other/BuffHighlightColorSchemeHolder";

    struct BuffColorScheme {
        BUFF_HIGHLIGHT_TYPE_ENUM Type{};
        Color Fill, FillCulmination, Rim, RimCulmination;

        BOOST_DESCRIBE_CLASS(BuffColorScheme, (), (Type, Fill, FillCulmination, Rim, RimCulmination), (), ())
    };

    ~BuffHighlightColorSchemeHolder() override;

    // One row for each type: if a type comes twice, the first row counts and an error is logged.
    std::vector<BuffColorScheme> ElementList;
    static BUFF_HIGHLIGHT_TYPE_ENUM HiLvlToBuffHighlightType(int32_t level) {
        using enum BUFF_HIGHLIGHT_TYPE_ENUM;
        // Levels count from 1 and the names from 0, so level 3 gives HI_LVL_2. Level 0, level 4
        // and all others give NONE.
        return level == 1 ? HI_LVL_0 : level == 2 ? HI_LVL_1 : level == 3 ? HI_LVL_2 : NONE;
    }
    // Both pairs are written in either case. For a type without a row they are reset and the
    // result is false.
    static bool TryGetColorSchemeByType(BUFF_HIGHLIGHT_TYPE_ENUM type, HighlightColorPair& culmination,
                                        HighlightColorPair& ambient);
    static void SetHighlightToGameObject_ForUIRender(SceneObject& sceneObject, BUFF_HIGHLIGHT_TYPE_ENUM type);
    static void ClerHighlightToGameObject_ForUIRender(SceneObject& sceneObject);

    BOOST_DESCRIBE_CLASS(BuffHighlightColorSchemeHolder, (DataAsset), (ElementList), (), ())
};

} // namespace orvanta
