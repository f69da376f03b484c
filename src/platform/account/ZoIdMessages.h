/*
 * Defines plain records without behaviour of their own. A BOOST_DESCRIBE line after each struct
 * lists its fields, so that general code can walk through them, and a DataNames table gives the
 * key where it differs from the field's name. A field that is added or renamed has to be changed
 * in all of these places. The classes at the end wrap such records as arguments of events.
 */
#pragma once
// What goes between the game and the account library of the page around it, as JSON. What the game sends has the
// library's own keys; answers are read whatever the case of their keys.

#include "engine/base/Callback.h"
#include "engine/base/Describe.h"

namespace orvanta {

// What the game asks for

struct ZoIdSdkWordsFilterRequestDto {
    std::string Text;
    // On the left the C++ name, on the right the key: Text goes out as "text".
    static constexpr DataName DataNames[] = {{"Text", "text"}};
};
BOOST_DESCRIBE_STRUCT(ZoIdSdkWordsFilterRequestDto, (), (Text))

struct ZoIdSdkAdapterOpenModalRequestDto {
    std::string Url;
};
BOOST_DESCRIBE_STRUCT(ZoIdSdkAdapterOpenModalRequestDto, (), (Url))

struct ZoIdSdkAdapterStatInitializeRequestDto {
    std::string UserId;
    int32_t UserLevel = 0;
    std::string BuildVersion;
    // Unset is a third state beside yes and no: the game has not said whether tracking is allowed.
    std::optional<bool> TrackingEnabled;
    static constexpr DataName DataNames[] = {{"UserId", "userId"},
                                             {"UserLevel", "userLevel"},
                                             {"BuildVersion", "buildVersion"},
                                             {"TrackingEnabled", "trackingEnabled"}};
};
BOOST_DESCRIBE_STRUCT(ZoIdSdkAdapterStatInitializeRequestDto, (), (UserId, UserLevel, BuildVersion, TrackingEnabled))

struct ZoIdSdkAdapterStatEventRequestDto {
    std::string Name, Type, Subtype, Section;
    int32_t Value = 0;
    // Optional, so that an event without data differs from one whose data is an empty text.
    std::optional<std::string> Data;
    static constexpr DataName DataNames[] = {{"Name", "name"},       {"Type", "type"},   {"Subtype", "subtype"},
                                             {"Section", "section"}, {"Value", "value"}, {"Data", "data"}};
};
BOOST_DESCRIBE_STRUCT(ZoIdSdkAdapterStatEventRequestDto, (), (Name, Type, Subtype, Section, Value, Data))

struct ZoIdSdkAdapterSetStatusRequestDto {
    std::string Name, Status;
    int32_t Priority = 0;
    static constexpr DataName DataNames[] = {{"Name", "name"}, {"Status", "status"}, {"Priority", "priority"}};
};
BOOST_DESCRIBE_STRUCT(ZoIdSdkAdapterSetStatusRequestDto, (), (Name, Status, Priority))

struct ZoIdSdkChangeLanguageRequestDto {
    std::string Language; // in the portal's codes
    // The key is "lang" and not the field's name in lower case, so the table cannot be dropped.
    static constexpr DataName DataNames[] = {{"Language", "lang"}};
};
BOOST_DESCRIBE_STRUCT(ZoIdSdkChangeLanguageRequestDto, (), (Language))

struct ZoIdSdkAdapterInviteFriendsRequestDto {
    std::string InviteText;
    // May stay unset, unlike the text of the invitation.
    std::optional<std::string> TrackString;
    static constexpr DataName DataNames[] = {{"InviteText", "inviteText"}, {"TrackString", "trackString"}};
};
BOOST_DESCRIBE_STRUCT(ZoIdSdkAdapterInviteFriendsRequestDto, (), (InviteText, TrackString))

struct ZoIdSdkAdapterJoinCommunityRequestDto {
    std::string CommunityId;
    // Written with an underscore, unlike "userId" or "inviteText" above.
    static constexpr DataName DataNames[] = {{"CommunityId", "community_id"}};
};
BOOST_DESCRIBE_STRUCT(ZoIdSdkAdapterJoinCommunityRequestDto, (), (CommunityId))

// What it is answered

struct ZoIdSdkSuccessDto { // of all questions that are answered by yes or no
    // Starts as no, so a record that was never filled does not pass for a success.
    bool Success = false;
};
// The names below are aliases of this one type: a field added to it appears in all of them, and
// functions cannot be overloaded by them.
BOOST_DESCRIBE_STRUCT(ZoIdSdkSuccessDto, (), (Success))
using ZoIdSdkWordsFilterResultDto = ZoIdSdkSuccessDto; // the text is acceptable
using ZoIdSdkAdapterOpenModalResultDto = ZoIdSdkSuccessDto;
using ZoIdSdkAdapterStatInitializeResponseDto = ZoIdSdkSuccessDto;
using ZoIdSdkAdsIsInterstitialReadyResponseDto = ZoIdSdkSuccessDto;
using ZoIdSdkAdsShowInterstitialResponseDto = ZoIdSdkSuccessDto;
using ZoIdSdkJoinCommunityResultDto = ZoIdSdkSuccessDto;
using ZoIdSdkAddToFavoritesResultDto = ZoIdSdkSuccessDto;

struct CanReviewData {
    bool Value = false;
    std::string Reason; // why not
};
BOOST_DESCRIBE_STRUCT(CanReviewData, (), (Value, Reason))

struct ZoIdSdkAdapterCanReviewResult {
    // The answer is nested: the yes or no is at CanReview.Value and the explanation beside it at
    // CanReview.Reason.
    CanReviewData CanReview;
};
BOOST_DESCRIBE_STRUCT(ZoIdSdkAdapterCanReviewResult, (), (CanReview))

struct ZoIdSdkAdapterRequestReviewResult {
    bool Shown = false;
};
BOOST_DESCRIBE_STRUCT(ZoIdSdkAdapterRequestReviewResult, (), (Shown))

struct ZoIdSdkAdapterPushTokenResponseDto {
    std::string Token; // never logged
};
BOOST_DESCRIBE_STRUCT(ZoIdSdkAdapterPushTokenResponseDto, (), (Token))

enum class ZoIdSdkGender : int32_t { Unspecified = 0, Female = 1, Male = 2 };
// A new value has to be added to this list too, or code that goes through the description will not
// know it.
BOOST_DESCRIBE_ENUM(ZoIdSdkGender, Unspecified, Female, Male)

struct PhotoDto {
    int32_t Width = 0, Height = 0;
    std::string Url;
};
BOOST_DESCRIBE_STRUCT(PhotoDto, (), (Width, Height, Url))

struct ZoIdSdkGetFriendsResultFriend {
    std::string FirstName, LastName;
    std::string Uid; // in the game
    ZoIdSdkGender Gender = ZoIdSdkGender::Unspecified;
    // Unset for a friend without a picture, so check it before reading the size or the address.
    std::optional<PhotoDto> Photo;
    // Only Uid needs an entry, as its key is a different word; the other fields go by their own
    // names.
    static constexpr DataName DataNames[] = {{"Uid", "GameId"}};
};
BOOST_DESCRIBE_STRUCT(ZoIdSdkGetFriendsResultFriend, (), (FirstName, LastName, Uid, Gender, Photo))

struct ZoIdSdkGetFriendsResultDto {
    std::vector<ZoIdSdkGetFriendsResultFriend> Friends;
};
// The friend record has to be described above, because the list is read element by element.
BOOST_DESCRIBE_STRUCT(ZoIdSdkGetFriendsResultDto, (), (Friends))
using ZoIdSdkInviteFriendsResultDto = ZoIdSdkGetFriendsResultDto; // those invited

// What the page tells by itself

struct ZoIdSdkOnChangeLanguageDto {
    std::string Language; // in the portal's codes
};
BOOST_DESCRIBE_STRUCT(ZoIdSdkOnChangeLanguageDto, (), (Language))

struct ZoIdSdkAdapterFocusChangedDto {
    bool Focused = false;
    std::string Reason;
    // "focus" is not "Focused" in another case, so it has to be named; Reason needs no entry.
    static constexpr DataName DataNames[] = {{"Focused", "focus"}};
};
BOOST_DESCRIBE_STRUCT(ZoIdSdkAdapterFocusChangedDto, (), (Focused, Reason))

using ZoIdSdkPushTokenDto = ZoIdSdkAdapterPushTokenResponseDto;

// The user's id is a plain text and is there in every answer, while the attachment and the message
// can be left out.
struct ZoIdSupportRequestDto { // the game's answer when the page opens a support request
    std::optional<std::string> Attachment;
    std::string UserId;
    std::optional<std::string> Message;
    static constexpr DataName DataNames[] = {
        {"Attachment", "attachment"}, {"UserId", "userId"}, {"Message", "message"}};
};
BOOST_DESCRIBE_STRUCT(ZoIdSupportRequestDto, (), (Attachment, UserId, Message))

class LanguageChangedEventArgs {
public:
    // Holds the whole record, so a field added to the message reaches the listeners without a
    // change here.
    ZoIdSdkOnChangeLanguageDto Dto;
};

class FocusChangedEventArgs {
public:
    ZoIdSdkAdapterFocusChangedDto Dto;
};

class PushTokenEventArgs {
public:
    ZoIdSdkPushTokenDto Dto;
};

class SupportRequestEventArgs {
public:
    // A listener answers by calling this rather than by returning, so it can first gather the
    // message and the attachment. The record is passed by reference: whoever needs it after the
    // call has to copy it.
    Callback<void(const ZoIdSupportRequestDto&)> SupportRequestAnswer; // at any later time
};

} // namespace orvanta
