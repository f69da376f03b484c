/*
 * Checks that a clip tells the page only about real changes, by recording the calls as text and
 * comparing the whole list in order.
 */
#include "platform/device/WebAudioClip.h"

#include "engine/base/text/Json.h"
#include "engine/outside/HostPage.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

class Page : public HostPage {
public:
    std::vector<std::string> told;
    void Call(std::string_view, std::optional<std::string_view>, Answer, Answer) override {}
    void Listen(std::string_view, Answer) override {}
    void Tell(std::string_view function, std::span<const Value> arguments) override {
        const auto list = New<List>();
        // The first argument, the clip number, is left out, so StopClip with nothing else reads
        // "StopClip[]".
        for (const Value& argument : arguments.subspan(1)) list->Add(argument);
        told.push_back(std::string(function) + Json::Write(list));
    }
};

TEST(WebAudioClipTest, ThePageHearsOfEachChangeOnce) {
    Page page;
    WebAudioController controller(page);
    WebAudioClip clip(controller, 44100, 2);
    clip.SetData(std::array{0.5f, -1.0f}, 8);
    // This Stop comes before any Play and must leave no trace. Of the two starts below only 1.5 is
    // told, and of the two stops after them only the first.
    clip.Stop();
    for (const float time : {1.5f, 3.0f}) clip.Play(time);
    clip.Stop();
    clip.Stop();
    clip.Play(0);
    EXPECT_EQ(page.told, (std::vector<std::string>{"SetDataClip[[0.5,-1.0],8,2,44100]", "StartClip[1.5]", "StopClip[]",
                                                   "StartClip[0.0]"}));
}

} // namespace
} // namespace orvanta
