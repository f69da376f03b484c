#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class FeedbackTool;
struct ReviewServices;

struct AskForReviewData { // the answers so far
    bool AlreadyReviewed = false;
    int32_t AskCount = 0; // under this version
    int32_t LastAskDate = 0;
    bool NeverChosen = false;
    int32_t VersionNumber = 0;
    BOOST_DESCRIBE_CLASS(AskForReviewData, (), (AlreadyReviewed, AskCount, LastAskDate, NeverChosen, VersionNumber), (),
                         ())
};

// Asks the player for a review in a calm moment after a won battle, and not too often.
class AskForReviewSupport {
public:
    explicit AskForReviewSupport(Container& container);
    ~AskForReviewSupport();
    void Dispose();

    bool FirstTimeUpdateControlForRateMe = true; // the next frame of the base starts the time without a touch
    bool JustFromBattleAndWon = false;
    bool ShowRateMeThisSession = true;

    Task<> ShowRateMeDialogIfNeed(bool force);
    void SetJustFromBattleAndWonFlag();
    Task<bool> NeedShowRateMeDialog(CancellationToken token);
    Task<std::optional<AskForReviewData>> ReadAskForReviewPrefs(CancellationToken token);
    Task<> SetAskForReviewDataPrefsAfterDialogFinished(bool opened, bool never);
    void ShowReviewDialog();
    void ShowAskForReviewDialog();

private:
    bool EnoughtTimeSinceLastTouchPassed() const;
    bool EnoughtDaysSinceFirstLaunchPassed() const;
    bool EnoughtFame() const;
    bool EnoughtTimeSinceLastAsk(int32_t lastAskTime, int32_t askCount) const;
    void OnAskForReviewOpenMarket();
    void OnAskForReviewRemindMeLater();
    void OnAskForReviewDontAskAgain();
    void OnFeedback();
    void OnStoreDialogClosed(std::exception_ptr error, const std::string& chosen);
    void SubscribeToFeedbackEvents();
    void UnsubscribeToFeedbackEvents();

    std::unique_ptr<ReviewServices> _s;
    Ref<FeedbackTool> _feedbackTool;
    CancellationSource _cts;
};

} // namespace orvanta
