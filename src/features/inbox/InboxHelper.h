#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class Badge;
class ConfigQueryHelpers;
class InboxMessage;
class LibModel;
class PlayerPrefsManager;
class Social;
struct InboxItemNotificationData;
enum class ShopCategory : int32_t;
enum class TimeFormatType : int32_t;

// What the inbox says and shows, and which of its messages the player has been told of: these stay in the preferences.
class InboxHelper {
public:
    enum class InboxIconType : int32_t {
        None = 0,
        FriendsPhoto = 1,
        SquadBadge = 2,
        ImageFromAtlas = 3,
        Texture2dImage = 4
    };
    BOOST_DESCRIBE_NESTED_ENUM(InboxIconType, None, FriendsPhoto, SquadBadge, ImageFromAtlas, Texture2dImage)
    struct AtlasImage {
        std::string IconId, RarityActionIconId;
        bool SetNativeSize = false;
    };

    InboxHelper(Lazy<LibModel>& libModel, Lazy<PlayerPrefsManager>& prefs, Lazy<ConfigQueryHelpers>& config);
    ~InboxHelper();

    // Texts; "" without a message
    std::string GetTitle(const InboxMessage* message);
    std::string GetInfo(const InboxMessage* message); // with its reward
    // Numbers stay, keys become texts.
    static std::vector<std::string> GetTextParams(std::vector<std::string> params);
    std::vector<std::string> GetInfoTimeInPastFutureText(const InboxMessage* message); // future, past; or none
    TimeFormatType GetInfoTimeFormat(const InboxMessage* message);

    // Pictures
    Ref<Badge> GetBadge(const InboxMessage* message);
    InboxIconType GetIconSetupType(const InboxMessage* message);
    AtlasImage GetImageFromAtlas(const InboxMessage* message);
    static bool ShouldDownloadTexture2D(const InboxMessage* message);
    static bool ShouldLoadFromResources(const InboxMessage* message);
    static bool ShouldLoadTexture2DImage(const InboxMessage* message) {
        return ShouldDownloadTexture2D(message) || ShouldLoadFromResources(message);
    }

    // Messages
    static std::vector<Ref<InboxMessage>> GetInboxMessages(); // those that this player can use
    void InitializeInboxNotifications(bool force = false);
    bool MessageIsShown(const InboxMessage& message); // of those that stay in the inbox
    static bool GiftWaits(const InboxMessage& message);
    std::vector<InboxItemNotificationData> GetNotShownInboxItemsNotifications();
    void SetAllInboxNotificationsAsShown();
    void AddToShownInboxMessageId(const InboxMessage& message);
    void AddToShownInboxMessagesIds(const std::vector<Ref<InboxMessage>>& messages);
    void ForgetTakenMessage(const InboxMessage& message); // The next one like it is news.
    bool InboxMessageAlreadyShown(const InboxMessage& message) const;
    bool MessageExistsInInbox(const InboxMessage& message) const;
    Ref<InboxMessage>
    FindInInbox(const InboxMessage& message) const; // or else another one that says and brings the same
    void RemoveOutDatedInboxNotifications();
    ShopCategory GetItemShopSectionByClassId(int32_t objectClassId);

private:
    void Save();

    Lazy<LibModel>& _libModel;
    Lazy<PlayerPrefsManager>& _prefs;
    Lazy<ConfigQueryHelpers>& _config;
    std::set<int32_t> _shownMessageIds;
    bool _inboxNotificationsInitialized = false;
};

} // namespace orvanta
