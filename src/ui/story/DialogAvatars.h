#pragma once

#include "engine/scene/DataAsset.h"
#include "model/world/Label.h"
#include "platform/device/DialogsHelper.h"

namespace orvanta {

struct UIRenderCameraConfig : RefCounted { // where the camera of a speaker's picture stands
    Vector3 Position, Rotation;
    BOOST_DESCRIBE_CLASS(UIRenderCameraConfig, (), (Position, Rotation), (), ())
};

class IDialogAvatar : public RefCounted { // who speaks in a dialog
public:
    virtual std::string GetTitle() const = 0;
    virtual std::string GetPrefabPath() const { return {}; } // of his model; "" for none
    virtual int32_t GetTalkAnimationIndex() const { return 0; }
    virtual std::string GetTTSProfile() const = 0;
    virtual Ref<UIRenderCameraConfig> GetCameraConfigOverride() const { return nullptr; }
    virtual std::string GetFallbackIconUrl() const { return {}; } // of his picture when he has no model
    // The icon of the thing that he speaks of: behind a modal dialog it can't be made out.
    virtual std::string GetSubjectIcon() const { return {}; }
    bool IsEqual(const IDialogAvatar& other) const {
        return GetTitle() == other.GetTitle() && GetPrefabPath() == other.GetPrefabPath();
    }
};

class DefaultDialogAvatar : public IDialogAvatar { // one of the game's own speakers
public:
    explicit DefaultDialogAvatar(AvatarType avatar) : _avatar(avatar) {}
    std::string GetTitle() const override;
    std::string GetPrefabPath() const override;
    int32_t GetTalkAnimationIndex() const override { return DialogsHelper::GetTalkAnimationIndex(_avatar); }
    std::string GetTTSProfile() const override { return DialogsHelper::GetAvatarTtsProfile(_avatar); }

private:
    const AvatarType _avatar;
};

class SpriteDialogAvatar : public IDialogAvatar { // known by a name and a picture alone
public:
    SpriteDialogAvatar(std::string title, std::string avatarCode);
    std::string GetTitle() const override { return _title; }
    std::string GetTTSProfile() const override { return _avatarCode; }
    std::string GetFallbackIconUrl() const override;

private:
    const std::string _title, _avatarCode;
};

class CustomDialogAvatar : public IDialogAvatar { // as a script describes him
public:
    std::string GetTitle() const override { return Title ? Title->Text() : ""; }
    std::string GetPrefabPath() const override;
    int32_t GetTalkAnimationIndex() const override { return TalkAnimationIndex; }
    std::string GetTTSProfile() const override { return TTSProfile; }
    Ref<UIRenderCameraConfig> GetCameraConfigOverride() const override { return CameraConfig; }

    std::optional<Label> Title;
    std::string Prefab, TTSProfile;
    int32_t TalkAnimationIndex = 0;
    Ref<UIRenderCameraConfig> CameraConfig;
    BOOST_DESCRIBE_CLASS(CustomDialogAvatar, (), (Title, Prefab, TalkAnimationIndex, TTSProfile, CameraConfig), (), ())
};

} // namespace orvanta
