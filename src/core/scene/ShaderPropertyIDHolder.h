/*
 * Gives named access to shader property ids, so that callers need no lookup by string when they
 * set a value. InitPropertyID turns the list of names into a list of ids of the same length and
 * order, and each getter reads one fixed place in it. Two further methods set a material's
 * highlight modes, keeping keywords and property in step.
 */
#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class Material;

// The numbers reach the material as the value of _HIGHLIGHT, and the setter accepts whatever lies
// between NONE and ADD, so the values must stay without gaps and in this order.
enum class MaterialHighlightMode : int32_t { NONE = 0, LERP = 1, ADD = 2 };
// Written to USE_RIM_COLOR as 0 or 1.
enum class MaterialRimHighlightMode : int32_t { NONE = 0, ON = 1 };

// The numbers of the shader properties that views change every frame; -1 until the start-up has looked them up.
class ShaderPropertyIDHolder {
public:
    // Must run before the getters are of use. It overwrites every id, so calling it again does no
    // more than repeat the lookup.
    static void InitPropertyID();
    static void TryInitPropertyID() {}

    // A mode outside the enum leaves the material unchanged, and so it is with the rim mode below.
    static void SetHighlightModeToMaterial(Material& material, MaterialHighlightMode mode);
    static void SetRimHighlightModeToMaterial(Material& material, MaterialRimHighlightMode mode);

    // The index is the place of the name in `names`: 0 is "_MainTex", and 25, the last, is
    // "_DstBlend". Nothing checks the pairing, so a name moved there silently changes what a
    // getter means.
    static int32_t MainTexture() { return ids[0]; }
    static int32_t MainTextureUV() { return ids[1]; }
    static int32_t MaskTextureUV() { return ids[2]; }
    static int32_t UVNoiseTextureUV() { return ids[3]; }
    static int32_t GradientTextureUV() { return ids[4]; }
    static int32_t TintColor() { return ids[5]; }
    static int32_t Opacity() { return ids[6]; }
    static int32_t Alpha() { return ids[7]; }
    static int32_t Color() { return ids[8]; }
    static int32_t Color2() { return ids[9]; }
    static int32_t HighlightColor() { return ids[10]; }
    static int32_t RimColor() { return ids[11]; }
    static int32_t NoiseMapAnimationOffset() { return ids[12]; }
    static int32_t FillLevel() { return ids[13]; }
    static int32_t MinHeight() { return ids[14]; }
    static int32_t MaxHeight() { return ids[15]; }
    static int32_t IncinerationLevel() { return ids[16]; }
    static int32_t IncinerationWide() { return ids[17]; }
    static int32_t NoiseTexture() { return ids[18]; }
    // Stands for "_Gradient", while GradientTextureUV belongs to "_GradientTex_ST"; the two names
    // do not share a stem.
    static int32_t GradientTexture() { return ids[19]; }
    // The same property that SetHighlightModeToMaterial writes.
    static int32_t HighlightToggle() { return ids[20]; }
    static int32_t UseRimToggle() { return ids[21]; }
    static int32_t ZTestModeID() { return ids[22]; }
    static int32_t CullModeID() { return ids[23]; }
    static int32_t SrcBlendID() { return ids[24]; }
    static int32_t DstBlendID() { return ids[25]; }

private:
    // Add new names at the end and raise the count with them. Too many names fail to compile, but
    // too few leave empty ones at the end, which would be looked up as well.
    static constexpr std::array<std::string_view, 26> names{"_MainTex",
                                                            "_MainTex_ST",
                                                            "_MaskTex_ST",
                                                            "_UVNoiseTex_ST",
                                                            "_GradientTex_ST",
                                                            "_TintColor",
                                                            "_Opacity",
                                                            "_Alpha",
                                                            "_Color",
                                                            "_Color2",
                                                            "_HighlightColor",
                                                            "_RimColor",
                                                            "_NoiseMapAnimationOffset",
                                                            "_FillLevel",
                                                            "_MinHeight",
                                                            "_MaxHeight",
                                                            "_IncinerationLevel",
                                                            "_IncinerationWide",
                                                            "_NoiseTex",
                                                            "_Gradient",
                                                            "_HIGHLIGHT",
                                                            "USE_RIM_COLOR",
                                                            "_ZTestMode",
                                                            "_CullMode",
                                                            "_SrcBlend",
                                                            "_DstBlend"};
    // Takes its length from `names`, which must therefore be declared first.
    static std::array<int32_t, names.size()> ids;
};

} // namespace orvanta
