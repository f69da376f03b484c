#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Image;

// Shows a level in drawn digits.
class UILevelCounter : public Component {
public:
    ~UILevelCounter() override;
    // The units come first.
    std::vector<Handle<Image>> LevelNumbers;
    // They are the digits from 0 to 9.
    std::vector<Handle<Sprite>> LevelNumbersStorage;

    // A level below 1 shows nothing.
    void SetLevel(int32_t level);
    static int32_t GetDigitsCount(int32_t number);
    // The position counts from the right.
    static int32_t GetDigit(int32_t number, int32_t position);

private:
    BOOST_DESCRIBE_CLASS(UILevelCounter, (Component), (LevelNumbers, LevelNumbersStorage, SetLevel), (), ())
};

} // namespace orvanta
