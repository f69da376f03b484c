#pragma once

#include "engine/base/Describe.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class CustomSupportTool;
class UserInfo;

// Sends requests to the support service where there is no mail program.
class CustomSupportManager {
public:
    struct SupportMessage {
        std::optional<std::string> Uid, Name, DeviceUid;
        std::optional<std::string> Body, Subject;
        // The log, made unreadable on the way.
        std::optional<std::string> Attachment;
        // Only the dialog asks for an address.
        std::optional<std::string> Email;
        static constexpr DataName DataNames[] = {
            {"Uid", "uid"},    {"Name", "name"},       {"DeviceUid", "device_uid"},
            {"Body", "body"},  {"Subject", "subject"}, {"Attachment", "attachment"},
            {"Email", "email"}};
        BOOST_DESCRIBE_CLASS(SupportMessage, (), (Uid, Name, DeviceUid, Body, Subject, Attachment, Email), (), ())
    };

    CustomSupportManager(Container& container, UserInfo& userInfo);
    ~CustomSupportManager();

    // The dialog takes the place of an open one.
    void ShowCustomSupportDialog(SupportMessage message, std::string canvasName, bool modal);
    void DestroyCustomSupportTool();
    bool CustomSupportToolIsActive() const { return _customSupportTool != nullptr; }
    bool ToolActive() const { return CustomSupportToolIsActive(); }

    // How they ended is in the log.
    Task<> SendSupportRequest(SupportMessage message);
    // Sends the message without a dialog.
    Task<> SendDataToSupportImmediately(SupportMessage message);

private:
    Container& _container;
    UserInfo& _userInfo;
    Ref<CustomSupportTool> _customSupportTool;
};

} // namespace orvanta
