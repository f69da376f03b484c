#include "assets/remote/TextureLoader.h"

#include "engine/base/Bytes.h"
#include "engine/draw/Texture.h"
#include "engine/outside/LiveFrames.h"
#include "engine/outside/Peer.h"
#include "engine/scene/Lifecycle.h"

namespace orvanta {
namespace {

class TextureLoaderTest : public testing::Test {
protected:
    TextureLoaderTest() {
        const Handle<Texture2D> picture = Texture2D::Make(4, 2);
        const Bytes file = picture->EncodeToJpeg(90);
        DestroyObject(picture);
        server.On("/", [this, file](WebQuestion) {
            const bool isThere = downloads++ >= failures;
            return Task<WebAnswer>::Done(WebAnswer{isThere ? 200 : 500, {}, isThere ? file : Bytes{}});
        });
    }
    std::string Address() const { return "http://127.0.0.1:" + std::to_string(server.Port()) + "/a.jpg"; }
    Task<Handle<Texture>> Ask(CancellationToken token = {}, int32_t retries = 0) {
        return loader.DownloadImage(Address(), {}, token, retries);
    }

    LiveFrames frames;
    WebServer server{"127.0.0.1:0"};
    int32_t downloads = 0, failures = 0;
    TextureLoader loader;
};

TEST_F(TextureLoaderTest, OneWhoCancelsTakesNothingFromTheOthers) {
    const CancellationSource impatient = CancellationSource::Create();
    const Task<Handle<Texture>> first = Ask(impatient.Token()), second = Ask();
    impatient.Cancel();
    EXPECT_FALSE(frames.Await(first));
    const Handle<Texture> texture = frames.Await(second);
    ASSERT_TRUE(texture);
    EXPECT_TRUE(frames.Await(Ask()) == texture);
    EXPECT_EQ(downloads, 1);

    loader.RemoveLoader(Address());
    Lifecycle::EndDestroyed();
    EXPECT_FALSE(texture);
    EXPECT_EQ(loader.Count(), 0);
}

TEST_F(TextureLoaderTest, AFailureIsTriedAgainAndNeverKept) {
    failures = 3;
    EXPECT_FALSE(frames.Await(Ask({}, /*retries=*/1)));
    EXPECT_EQ(downloads, 2);
    EXPECT_EQ(loader.Count(), 0);
    EXPECT_TRUE(frames.Await(Ask({}, /*retries=*/1)));
    EXPECT_EQ(downloads, 4);
}

TEST_F(TextureLoaderTest, OnlyLoadedPicturesThatNobodyUsesMakeRoom) {
    const Task<Handle<Texture>> loading = Ask();
    const auto isFree = [](const std::string&) { return true; };
    EXPECT_EQ(loader.GetCanRemoveFromPoolPath(isFree), "");
    frames.Await(loading);
    EXPECT_EQ(loader.GetCanRemoveFromPoolPath([](const std::string&) { return false; }), "");
    EXPECT_EQ(loader.GetCanRemoveFromPoolPath(isFree), Address());
    EXPECT_EQ(loader.GetFirstPath(), Address());
    EXPECT_EQ(loader.GetFirstPath(), "");
}

} // namespace
} // namespace orvanta
