#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class Image;
class Mesh;
class MeshFilter;
class Sprite;

class Digits3DSettings : public DataAsset {
public:
    struct Kerning {
        std::array<float, 10> Values{};
        BOOST_DESCRIBE_CLASS(Kerning, (), (Values), (), ())
    };
    std::array<float, 10> DigitWidth{0.49f, 0.30f, 0.45f, 0.43f, 0.46f, 0.42f, 0.47f, 0.45f, 0.46f, 0.48f};
    std::array<Kerning, 10> KerningPairs; // They stand by the left digit, their values by the right one.
    float GetKerning(int32_t firstDigit, int32_t secondDigit) const {
        return KerningPairs.at(firstDigit).Values.at(secondDigit);
    }
    BOOST_DESCRIBE_CLASS(Digits3DSettings, (DataAsset), (DigitWidth, KerningPairs), (), ())
};

class Digits3DMeshList : public DataAsset {
public:
    std::array<Handle<Mesh>, 10> Meshes;
    BOOST_DESCRIBE_CLASS(Digits3DMeshList, (DataAsset), (Meshes), (), ())
};

class Digits3DSpriteList : public DataAsset {
public:
    std::array<Handle<Sprite>, 10> Sprites;
    BOOST_DESCRIBE_CLASS(Digits3DSpriteList, (DataAsset), (Sprites), (), ())
};

// Shows a number as a centred row of objects, one for each digit: the big numbers of the full-screen effects.
class DisplayNumberDigits : public Component {
public:
    ~DisplayNumberDigits() override;
    void OnFrame() override;

    Handle<Transform> Tr; // moved to centre the row; none: this object
    int32_t Number = 0;   // A clip may drive it. It is clamped to what the digits can show.
    int32_t MaxDigitForceShowZero = 1;
    Handle<Digits3DMeshList> meshList;
    Handle<Digits3DSpriteList> spriteList;
    std::vector<Handle<Transform>> Digits; // The units come first. Each carries a MeshFilter, an Image, or both.
    Handle<orvanta::Digits3DSettings> Digits3DSettings;
    float Spacing = 0;
    bool AlwaysUpdate = false;

    void SetNumber(int32_t number);
    void UpdateNumber();

private:
    void SetDigit(Transform& digit, int32_t value) const;

    int32_t m_numberCache = 0;
    BOOST_DESCRIBE_CLASS(DisplayNumberDigits, (Component),
                         (Tr, Number, MaxDigitForceShowZero, meshList, spriteList, Digits, Digits3DSettings, Spacing,
                          AlwaysUpdate),
                         (), ())
};

} // namespace orvanta
