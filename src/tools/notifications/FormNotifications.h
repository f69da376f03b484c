/*
 * Declares the notifications that wait in a tool's queue until their window may open. CanShow
 * tells whether there is still a reason to show it, SecondsBefore can set a delay, and Show opens
 * the window and returns a task for it. What a window needs is given to the constructor and kept
 * until then. Helpers and the model are held by reference, so they must outlive the queued
 * notification.
 */
#pragma once

#include "tools/chain/INotification.h"
#include "tools/port/OrvantaPortTool.h"
#include "ui/boxes/OpenObjectSetupData.h"

namespace orvanta {

class LandSkinsHelper;
class LibModel;
class MicroPassHelper;
class OffersHelper;
class RuzozHelper;
class WhatsNewHelper;

// The fixed underlying type makes the enum complete here, so it can be stored by value without
// including its full definition.
enum class SocialConnectFormType : int32_t;

// Each of these opens the tool of a window when its turn has come, on the view of the tool that holds the queue.

class NewObjectsNotification : public INotification { // presents what a new level has unlocked
public:
    explicit NewObjectsNotification(std::vector<OpenObjectSetupData> newObjects) : _newObjects(std::move(newObjects)) {}
    bool CanShow() override;
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override;

private:
    // Not constant between calls: CanShow removes the buildings already seen, and Show presents
    // what is left.
    std::vector<OpenObjectSetupData> _newObjects;
};

// Shown only if the player has a port when CanShow is called, whatever was true when it was
// queued.
class OrvantaPortFormNotification : public INotification {
public:
    explicit OrvantaPortFormNotification(OrvantaPortTool::Data data) : _data(data) {}
    bool CanShow() override;
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override;

private:
    // A nested type cannot be declared ahead from outside its class, which is why the port tool's
    // header is included above.
    OrvantaPortTool::Data _data;
};

class LastAttacksFormNotification : public INotification { // shows the attacks that the player has not seen
public:
    explicit LastAttacksFormNotification(LibModel& libModel) : _libModel(libModel) {}
    bool CanShow() override;
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override;

private:
    LibModel& _libModel;
};

class OffersFormNotification : public INotification { // shows the offers once after the start
public:
    OffersFormNotification(OffersHelper& offersHelper, LibModel& libModel)
        : _offersHelper(offersHelper)
        , _libModel(libModel) {}
    bool CanShow() override;
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override;

private:
    OffersHelper& _offersHelper;
    LibModel& _libModel;
};

class PassSeasonStartedNotification : public INotification { // A player who confirms is led to the pass.
public:
    bool CanShow() override { return true; }
    float SecondsBefore() const override { return 1; }
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override;

private:
    // Static, because the window's callback holds only the parent tool. The notification itself
    // may be gone by the time the player confirms.
    static void OnConfirmed(ToolBase& parentTool);
};

// Opens the shop and then moves to a category. The defaults let a caller give no more than the
// category; the season notification adds a class id and leaves the resource and the predicate
// alone.
class ShopFormNotification : public INotification {
public:
    explicit ShopFormNotification(ShopCategory category, int32_t scrollToRecommendedObjClassId = -1,
                                  ResourceType scrollToResource = {},
                                  ToolBase::ShopItemPredicate scrollToItemPredicate = {});
    bool CanShow() override { return true; }
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override;

private:
    ShopCategory _category;
    int32_t _scrollToRecommendedObjClassId;
    ResourceType _scrollToResource;
    ToolBase::ShopItemPredicate _scrollToItemPredicate;
};

// Keeps no state: both methods ask OrvantaPassHelper at the time of the call.
class PassTokenGiftedNotification : public INotification {
public:
    bool CanShow() override;
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override;
};

class PresaleMicroPassNotification : public INotification { // offers each presale once in a run of the game
public:
    explicit PresaleMicroPassNotification(MicroPassHelper& microPassHelper) : _microPassHelper(microPassHelper) {}
    bool CanShow() override { return NextCode().has_value(); }
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override;

private:
    std::optional<int32_t> NextCode() const;
    // Shared by all notifications of this class, so a newly queued one does not offer the same
    // code again. It is held in memory only and starts empty with each run.
    static inline std::set<int32_t> _presaleShowedCodes;
    MicroPassHelper& _microPassHelper;
};

// Keeps the skin's id and not its data, so CanShow and Show both work with what the helper knows
// at that moment.
class SkinDemoExpiredNotification : public INotification {
public:
    SkinDemoExpiredNotification(std::string skinId, bool restartOnCancel, LandSkinsHelper& landSkinsHelper);
    bool CanShow() override;
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override;

private:
    std::string _skinId;
    bool _restartOnCancel;
    LandSkinsHelper& _landSkinsHelper;
};

class SocialConnectionFormNotification : public INotification {
public:
    explicit SocialConnectionFormNotification(SocialConnectFormType formType) : _formType(formType) {}
    bool CanShow() override { return true; }
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override;

private:
    SocialConnectFormType _formType;
};

class WhatsNewFormNotification : public INotification {
public:
    explicit WhatsNewFormNotification(WhatsNewHelper& whatsNewHelper) : _whatsNewHelper(whatsNewHelper) {}
    bool CanShow() override;
    float SecondsBefore() const override;
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override;

private:
    WhatsNewHelper& _whatsNewHelper;
};

// Show takes a Ref to this object to queue it again, so create it under a Ref and not on the
// stack.
class ZergStoryNotification : public INotification { // tells how the zerg campaign goes on
public:
    explicit ZergStoryNotification(RuzozHelper& ruzozHelper) : _ruzozHelper(ruzozHelper) {}
    bool CanShow() override;
    Task<> Show(Ref<ToolBase> parentTool, CancellationToken token) override;

private:
    RuzozHelper& _ruzozHelper;
};

} // namespace orvanta
