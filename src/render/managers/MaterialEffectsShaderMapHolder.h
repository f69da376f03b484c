/*
 * Describes, for each kind of effect, which variant shader belongs to which source shader. The
 * pairs are grouped by effect in a data asset, and Boost.Describe makes the fields reachable by
 * name.
 */
#pragma once

#include "engine/draw/Fwd.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

enum class EFFECT_TYPE_ENUM : int32_t {
    NONE = 0,
    BOOST = 1,
    HIGHLIGHT = 2,
    ALPHA = 3,
    FREEZE = 4,
    DAMAGED = 5,
    ALTAR_STENSIL = 6,
    INCINERATION = 7
};
// Repeats the enumerators by hand: one that is missing here still compiles, but reflection does
// not see it.
BOOST_DESCRIBE_ENUM(EFFECT_TYPE_ENUM, NONE, BOOST, HIGHLIGHT, ALPHA, FREEZE, DAMAGED, ALTAR_STENSIL, INCINERATION)

struct ShaderPair {
    Handle<Shader> SourceShader, VariantShader;
};
BOOST_DESCRIBE_STRUCT(ShaderPair, (), (SourceShader, VariantShader))

struct ShaderPairMapForEffectType {
    EFFECT_TYPE_ENUM EffectType{};
    std::vector<ShaderPair> ShaderPairsArray;
};
BOOST_DESCRIBE_STRUCT(ShaderPairMapForEffectType, (), (EffectType, ShaderPairsArray))

class MaterialEffectsShaderMapHolder : public DataAsset { // which shaders can show which effect
public:
    ~MaterialEffectsShaderMapHolder() override;
    std::vector<ShaderPairMapForEffectType> ElementsList;
    BOOST_DESCRIBE_CLASS(MaterialEffectsShaderMapHolder, (DataAsset), (ElementsList), (), ())
};

} // namespace orvanta
