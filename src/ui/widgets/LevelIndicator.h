#pragma once

#include "ui/mvvm/ValueViewBase.h"

namespace orvanta {

class Image;

struct LevelIndicatorData {
    enum class Modes : int32_t {
        InfoMode = 0,
        UpgradeMode = 1,
        DontShowLockedLevels = 2,
        UpgradeModeDontShowLockedLevels = 3
    };
    BOOST_DESCRIBE_NESTED_ENUM(Modes, InfoMode, UpgradeMode, DontShowLockedLevels, UpgradeModeDontShowLockedLevels)
    int32_t Level = 0;
    Modes Mode = Modes::InfoMode;
    bool operator==(const LevelIndicatorData&) const = default;
    BOOST_DESCRIBE_CLASS(LevelIndicatorData, (), (Level, Mode), (), ())
};

// A row of marks that are lit up to a level. In the upgrade modes the last lit one is shown as the one to unlock.
class LevelIndicator : public Component {
public:
    using Data = LevelIndicatorData;
    std::vector<Handle<Image>> items;
    std::string levelLockedSpriteId, levelUnlockedSpriteId, levelNeedUnlockSpriteId;

    void Refresh(const Data& data);
    void SetGrayScale(bool gray);

private:
    BOOST_DESCRIBE_CLASS(LevelIndicator, (Component),
                         (items, levelLockedSpriteId, levelUnlockedSpriteId, levelNeedUnlockSpriteId), (), ())
};

class LevelIndicatorView : public ValueViewBase<LevelIndicatorData> { // the same row for a view model
public:
    using Data = LevelIndicatorData;
    std::vector<Handle<Image>> items;
    std::string levelLockedSpriteId, levelUnlockedSpriteId, levelNeedUnlockSpriteId;

private:
    void OnValueChanged(const Data& value) override;
    BOOST_DESCRIBE_CLASS(LevelIndicatorView, (ValueView),
                         (items, levelLockedSpriteId, levelUnlockedSpriteId, levelNeedUnlockSpriteId), (), ())
};

} // namespace orvanta
