/*
 * Declares the tool behind the micro pass window: which pass is shown, how rewards are claimed,
 * and the comics, squad and purchase windows reached from it. Clicks arrive in the On... handlers,
 * longer work is declared as tasks, and the result shows through one view model that the refresh
 * methods bring up to date. The helpers are held by reference, so they must outlive the tool.
 */
#pragma once

#include "engine/base/tasks/Task.h"
#include "net/messages/TopMessages.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class Changes;
class ComicData;
class ComicsHelper;
class ComicsLoader;
class MicroPassArtItem;
class MicroPassButton;
class MicroPassHelper;
class MicroPassRewardItem;
struct MicroPassTopSquads;
class MicroPassRewardViewModel;
class OfferRewardWidgetModel;
class TextureDownloadHelper;
class UIFormMicroPass;
class UIFormMicroPassViewModel;
class ZO_Btn;

struct MicroPassToolData {
    int32_t Code = 0; // of the pass to show first
};

// Runs the window of the micro passes. What the player does is ignored while a reward is being claimed.
class MicroPassTool : public ToolBase {
public:
    using Data = MicroPassToolData;
    MicroPassTool(MapView* view, Data data, MicroPassHelper& microPassHelper, ComicsHelper& comicsHelper,
                  ComicsLoader& comicsLoader, TextureDownloadHelper& pictures);
    ~MicroPassTool() override;

    void Destroy(bool stopAllJobs) override;
    void ToggleMicroPass(int32_t code) { OnMicroPassButtonClicked(code); } // as if the player pressed its button
    // An empty result is not the same as index 0, so test for presence and not for a non-zero
    // number.
    std::optional<int32_t> GetScrollIndex() const;                         // the stage to show

protected:
    void AddAllForms() override;

private:
    static constexpr float PopupDefaultWidth = 244, PopupLargeTextWidth = 480;
    static constexpr size_t LargeTextLength = 300;

    void Listen(bool listen) override;
    void FormPassInit(UIFormMicroPass& form);
    void OnClose();
    void ScrollOn(); // unless something can be taken in sight
    void OnRefresh() { RefreshViewModel(/*scrollToAnimatedItem=*/false); }
    void RefreshViewModel(bool scrollToAnimatedItem);
    void ShowPass(const Ref<MicroPassButton>& button, bool scrollToAnimatedItem);
    void OnAnimationComplete();
    void TellThatItIsOver();
    void OnMicroPassButtonClicked(int32_t code);

    void OnRewardClicked(MicroPassRewardViewModel& reward, ZO_Btn* button);
    // The reward is passed as a Ref by value, so a coroutine keeps its own hold on it while
    // suspended. The button is only a Handle: test it before use after a wait.
    Task<> Claim(Ref<MicroPassRewardViewModel> reward, Handle<ZO_Btn> button);
    Task<> ClaimSteps(Ref<MicroPassRewardViewModel> reward, Handle<ZO_Btn> button);
    Task<> ClaimBox(Ref<MicroPassRewardItem> item);
    Task<> PlayClaimAnimation(Ref<MicroPassRewardViewModel> reward);
    void OnRewardInfoClicked(const Ref<OfferRewardWidgetModel>& reward, ZO_Btn* button);
    void ShowInfo(const std::string& text, ZO_Btn* button);

    Task<MicroPassTopSquads> LoadTopSquads(std::string passId, Callback<void()> startsLoading);
    void OnSquadInfoClicked(int32_t squadId);

    Task<Handle<ComicData>> LoadComicData(std::string path);
    void OnComicsClicked(const Ref<MicroPassArtItem>& item);
    Task<> ShowComicsInternal(Ref<MicroPassArtItem> item);

    void TellThatNothingIsSold();
    void OnBuyPremium();
    void OnUnlockLevel();
    void ConfirmFill();
    void OnModelChanged(const Changes& changes);
    Task<> ScrollToIndexWidthDelayAsync(float delay);

    int32_t _currentPassCode;
    MicroPassHelper& _microPassHelper;
    ComicsHelper& _comicsHelper;
    ComicsLoader& _comicsLoader;
    TextureDownloadHelper& _pictures;
    // The Ref is const, so a refresh has to change this view model in place and cannot swap in
    // another.
    const Ref<UIFormMicroPassViewModel> _viewModel;
    bool ClaimRewardIsRunning = false, _showsComic = false;
    // Static, so entries outlive the window that wrote them and the next window finds them.
    // Reading with [] would add false for an unknown code.
    inline static std::map<int32_t, bool> _allRewardsClaimed; // by pass: when the player last chose it
    // Three states: outer empty means nothing is cached, outer set with inner empty means the
    // answer was none, both set holds a response. Assigning nullopt clears the outer one, and
    // has_value() tests only the outer one.
    std::optional<std::optional<Halvex::TopSquadsForMicropassResponse>> _cachedTopSquads; // also that there are none
};

} // namespace orvanta
