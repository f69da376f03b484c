#pragma once

#include "engine/base/Describe.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class CustomSupportTool;
class UserInfo;

class CustomSupportManager { // requests to the support service, where there is no mail program
public:
    struct SupportMessage {
        std::optional<std::string> Uid, Name, DeviceUid;
        std::optional<std::string> Body, Subject;
        std::optional<std::string> Attachment; // the log, unreadable on the way
        std::optional<std::string> Email;      // only the dialog asks for one
        static constexpr DataName DataNames[] = {
            {"Uid", "uid"},    {"Name", "name"},       {"DeviceUid", "device_uid"},
            {"Body", "body"},  {"Subject", "subject"}, {"Attachment", "attachment"},
            {"Email", "email"}};
        BOOST_DESCRIBE_CLASS(SupportMessage, (), (Uid, Name, DeviceUid, Body, Subject, Attachment, Email), (), ())
    };

    CustomSupportManager(Container& container, UserInfo& userInfo);
    ~CustomSupportManager();

    void ShowCustomSupportDialog(SupportMessage message, std::string canvasName, bool modal); // in place of an open one
    void DestroyCustomSupportTool();
    bool CustomSupportToolIsActive() const { return _customSupportTool != nullptr; }
    bool ToolActive() const { return CustomSupportToolIsActive(); }

    // How a request ended is only in the log.
    Task<> SendSupportRequest(SupportMessage message);
    Task<> SendDataToSupportImmediately(SupportMessage message); // without a dialog

private:
    Container& _container;
    UserInfo& _userInfo;
    Ref<CustomSupportTool> _customSupportTool;
};

} // namespace orvanta
