#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class AchievementTaskHelper;
class Changes;
class CommonTaskHelper;
class GiftsToTheSquadHelper;
class GrowthFundHelper;
class PassRewardData;
class RectTransform;
class SantaTreeHelper;
class UIFormQuestControlManager;
class UIPassRewardItem;
class UISelectableItem;

// The window of tasks: quests and achievements, the tasks that earn spice, and the growth fund; or the holiday tree
// with the tasks of its event. Each sheet has a helper that runs it.
class QuestControlTool : public ToolBase {
public:
    enum class LayoutType : int32_t { None = 0, Common, Achievement, GrowthFund, SantaTree, GiftsToTheSquad };
    enum class OpenModes : int32_t { Normal = 0, Christmas = 1 };
    struct Data {
        OpenModes OpenMode{};
        LayoutType LayoutToOpen{};
    };

    static Ref<QuestControlTool> Create(MapView* view, Data data);
    QuestControlTool(MapView* view, Data data);
    ~QuestControlTool() override;

    static bool IsRootWithTasks(const ToolBase* tool); // Only the bases' root tools have a button of tasks.
    LayoutType CurrentLayout() const { return _currentLayout; }
    void Refresh(LayoutType type);
    void UpdateUnrewardedIndicator(LayoutType layout);
    void ScrollLayoutToTop(LayoutType type);
    void TryChangeSheet();
    void ShowInfoPopup(RectTransform& place, std::string text, float pivot, float preferredWidth); // -1: as it needs
    void Destroy(bool stopAllJobs) override;

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void SetupForm(UIFormQuestControlManager& form);
    void SetupSheetsOfTheBase(UIFormQuestControlManager& form);
    Task<> SetupFormChristmasModeAsync(Handle<UIFormQuestControlManager> form, CancellationToken token);
    void OnSwitchLayoutClick(const UIEventArgs& args);
    void ShowWay(const UIEventArgs& args); // an adviser shows how to do a task
    void OnCloseClick() { Destroy(false); }
    void RefreshAvatar();
    void GrowthPremiumActivated(const Changes& changes);
    void RefreshSantaTree(bool forceReInitScroll);
    void OnResourcesChangedHandler();
    void AskForOrnaments();
    void DressUp();
    void OnGiftToSquadRewardItemInfoEventHandler(Ref<PassRewardData> data, UISelectableItem* sender);
    void OnPassRewardItemInfoEventHandler(UIPassRewardItem& sender);
    void OnPassRewardItemClaimEventHandler(UIPassRewardItem& sender);
    void OpenPassRewardInfo(const PassRewardData& reward, UISelectableItem& target, float pivot, float preferredWidth);
    int32_t UnrewardedCount(LayoutType layout) const;

    const Data _data;
    LayoutType _currentLayout = LayoutType::None, _targetLayout;
    std::unique_ptr<CommonTaskHelper> _commonTaskHelper;
    Ref<AchievementTaskHelper> _achievementTaskHelper;
    std::unique_ptr<GrowthFundHelper> _growthFundHelper;
    std::unique_ptr<SantaTreeHelper> _santaTreeHelper;
    std::unique_ptr<GiftsToTheSquadHelper> _giftsToTheSquadHelper;
};
BOOST_DESCRIBE_ENUM(QuestControlTool::LayoutType, None, Common, Achievement, GrowthFund, SantaTree, GiftsToTheSquad)

} // namespace orvanta
