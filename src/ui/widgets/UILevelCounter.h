#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Image;

class UILevelCounter : public Component { // a level in drawn digits
public:
    ~UILevelCounter() override;
    std::vector<Handle<Image>> LevelNumbers;         // units first
    std::vector<Handle<Sprite>> LevelNumbersStorage; // 0 to 9

    void SetLevel(int32_t level); // below 1 shows nothing
    static int32_t GetDigitsCount(int32_t number);
    static int32_t GetDigit(int32_t number, int32_t position); // from the right

private:
    BOOST_DESCRIBE_CLASS(UILevelCounter, (Component), (LevelNumbers, LevelNumbersStorage, SetLevel), (), ())
};

} // namespace orvanta
