/*
 * Sends support requests to a small web server inside the test process and checks the JSON that
 * arrives. The second test shuts that server down first, to see that a failed request ends
 * quietly.
 */
#include "app/managers/CustomSupportManager.h"

#include "config/ConfigConstants.h"
#include "engine/outside/Peer.h"
#include "platform/account/UserInfo.h"
#include "ui/forms/UiFormsTest.h"

namespace orvanta {
namespace {

class CustomSupportManagerTest : public UiFormsTest {
protected:
    CustomSupportManagerTest() {
        // The server was opened on port 0, which lets the system pick a free one, so the address
        // can be put together only now.
        ConfigConstants::custom_support_url = "http://127.0.0.1:" + std::to_string(server->Port()) + "/support_json";
        server->On("/", [this](WebQuestion question) {
            asked.assign(question.Body.begin(), question.Body.end());
            return Task<WebAnswer>::Done(WebAnswer{});
        });
    }
    // The address is shared by the whole process, so later tests need the old one back.
    ~CustomSupportManagerTest() override { ConfigConstants::custom_support_url = addressBefore; }
    bool Ends(const Task<>& task) {
        // The request moves on with the frames, so the test has to keep them running until the
        // task has ended.
        return FramesUntil([&] { return !task.IsPending(); });
    }

    const std::string addressBefore = ConfigConstants::custom_support_url;
    std::optional<WebServer> server{std::in_place, "127.0.0.1:0"};
    std::string asked;
    CustomSupportManager& manager = Service<CustomSupportManager>();
};

TEST_F(CustomSupportManagerTest, SendsWhatTheSupportServiceReads) {
    Service<UserInfo>().SetUserName("Ann");
    CustomSupportManager::SupportMessage message;
    message.Subject = "Help";
    message.Body = "It fell.";
    ASSERT_TRUE(Ends(manager.SendDataToSupportImmediately(message)));
    // The start and the end are checked apart, because the device id between them differs from
    // machine to machine.
    EXPECT_TRUE(asked.starts_with(R"({"uid":"","name":"Ann","device_uid":")")) << asked;
    EXPECT_TRUE(asked.ends_with(R"("body":"Sent without email dialog (by hot keys or etc.) \nIt fell.",)"
                                R"("subject":"Help","attachment":null,"email":null})"))
        << asked;
}

TEST_F(CustomSupportManagerTest, AFailureIsOnlyLogged) {
    server.reset();
    const Task<> sending = manager.SendSupportRequest({});
    ASSERT_TRUE(Ends(sending));
    // Result would throw again whatever the task ended with.
    EXPECT_NO_THROW(sending.Result());
}

} // namespace
} // namespace orvanta
