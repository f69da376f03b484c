#pragma once

#include "engine/scene/DataAsset.h"
#include "model/world/Label.h"
#include "platform/device/DialogsHelper.h"

namespace orvanta {

struct UIRenderCameraConfig : RefCounted {
    Vector3 Position, Rotation;
    BOOST_DESCRIBE_CLASS(UIRenderCameraConfig, (), (Position, Rotation), (), ())
};

class IDialogAvatar : public RefCounted {
public:
    virtual std::string GetTitle() const = 0;
    // Gives the path of his model, or an empty text for none.
    virtual std::string GetPrefabPath() const { return {}; }
    virtual int32_t GetTalkAnimationIndex() const { return 0; }
    virtual std::string GetTTSProfile() const = 0;
    virtual Ref<UIRenderCameraConfig> GetCameraConfigOverride() const { return nullptr; }
    // Gives the address of his picture for when he has no model.
    virtual std::string GetFallbackIconUrl() const { return {}; }
    // Gives the icon of the thing that he speaks of: behind a modal dialog it can't be made out.
    virtual std::string GetSubjectIcon() const { return {}; }
    bool IsEqual(const IDialogAvatar& other) const {
        return GetTitle() == other.GetTitle() && GetPrefabPath() == other.GetPrefabPath();
    }
};

// Is one of the game's own speakers.
class DefaultDialogAvatar : public IDialogAvatar {
public:
    explicit DefaultDialogAvatar(AvatarType avatar) : _avatar(avatar) {}
    std::string GetTitle() const override;
    std::string GetPrefabPath() const override;
    int32_t GetTalkAnimationIndex() const override { return DialogsHelper::GetTalkAnimationIndex(_avatar); }
    std::string GetTTSProfile() const override { return DialogsHelper::GetAvatarTtsProfile(_avatar); }

private:
    const AvatarType _avatar;
};

// Is known by a name and a picture alone.
class SpriteDialogAvatar : public IDialogAvatar {
public:
    SpriteDialogAvatar(std::string title, std::string avatarCode);
    std::string GetTitle() const override { return _title; }
    std::string GetTTSProfile() const override { return _avatarCode; }
    std::string GetFallbackIconUrl() const override;

private:
    const std::string _title, _avatarCode;
};

// Is a speaker as a script describes him.
class CustomDialogAvatar : public IDialogAvatar {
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
