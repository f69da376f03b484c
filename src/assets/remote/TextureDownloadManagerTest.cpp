#include "assets/remote/TextureDownloadManager.h"

#include "assets/remote/TextureScaler.h"
#include "core/io/FileCache.h"
#include "engine/base/Bytes.h"
#include "engine/outside/LiveFrames.h"
#include "engine/outside/Peer.h"
#include "engine/scene/Lifecycle.h"

#include <gtest/gtest.h>

namespace orvanta {
namespace {

class TextureDownloadManagerTest : public testing::Test {
protected:
    TextureDownloadManagerTest() {
        const Handle<Texture2D> picture = Texture2D::Make(4, 2);
        const Bytes file = picture->EncodeToJpeg(90);
        DestroyObject(picture);
        server.On("/", [this, file](WebQuestion question) {
            ++downloads;
            const bool isThere = question.Path != "/missing.png";
            return Task<WebAnswer>::Done(WebAnswer{isThere ? 200 : 404, {}, isThere ? file : Bytes{}});
        });
        cache.ClearForce();
    }
    std::string Address(std::string_view name) const {
        return "http://127.0.0.1:" + std::to_string(server.Port()) + "/" + std::string(name);
    }

    LiveFrames frames;
    WebServer server{"127.0.0.1:0"};
    int32_t downloads = 0;
    FileCache cache;
    TextureDownloadManager manager{cache};
};

TEST_F(TextureDownloadManagerTest, TheSamePictureIsDownloadedOnce) {
    const auto first = manager.Load(Address("a.jpg"), 8, -1, true);
    const auto second = manager.Load(Address("a.jpg"), 8, -1, true);
    const Handle<Texture> texture = frames.Await(first);
    ASSERT_TRUE(texture);
    EXPECT_TRUE(frames.Await(second) == texture);
    EXPECT_EQ(texture->Width(), 8);
    EXPECT_EQ(texture->Height(), 2);
    // The pool doesn't ask for the size.
    EXPECT_TRUE(frames.Await(manager.Load(Address("a.jpg"), 2, 2, true)) == texture);

    manager.ClearPool();
    const Handle<Texture> fromDisk = frames.Await(manager.Load(Address("a.jpg"), -1, -1, false));
    ASSERT_TRUE(fromDisk);
    EXPECT_EQ(fromDisk->Width(), 4);
    EXPECT_EQ(downloads, 1);
    DestroyObject(fromDisk);
}

TEST_F(TextureDownloadManagerTest, WhatTheCacheCanNotReadIsDownloadedAnew) {
    const CacheOptions anHour{TimeSpan::FromSeconds(3600)};
    const Bytes junk{'{', '?'};
    cache.SetData(Address("a.jpg"), junk, anHour);
    std::filesystem::create_directory(cache.GetFileName(Address("b.jpg"), anHour)); // This is no file at all.
    for (const char* name : {"a.jpg", "b.jpg"}) {
        const Handle<Texture> texture = frames.Await(manager.Load(Address(name), -1, -1, false));
        ASSERT_TRUE(texture) << name;
        DestroyObject(texture);
    }
    EXPECT_EQ(downloads, 2);
}

TEST_F(TextureDownloadManagerTest, EveryFailureIsNoPicture) {
    for (const std::string& url : {std::string(), Address("missing.png"), Address("page.html"),
                                   std::string("http://127.0.0.1:1/a.png"), std::string("file:///etc/a.png")}) {
        EXPECT_FALSE(frames.Await(manager.Load(url, -1, -1, false))) << url;
    }
    const auto stopped = manager.Load(Address("b.png"), -1, -1, false);
    manager.Stop(Address("b.png"));
    EXPECT_FALSE(frames.Await(stopped));
    manager.Dispose();
    EXPECT_FALSE(frames.Await(manager.Load(Address("c.png"), -1, -1, false)));
}

TEST_F(TextureDownloadManagerTest, BuiltInPicturesOutliveTheirPlaceInThePool) {
    const Handle<Texture> texture = manager.LoadTextureFromResources("UI/Parts");
    ASSERT_TRUE(texture);
    EXPECT_TRUE(manager.GetFromPool("UI/Parts") == texture);
    manager.ClearPool();
    Lifecycle::EndDestroyed();
    // The rest of the game shows the picture, too.
    EXPECT_TRUE(texture);
    EXPECT_FALSE(manager.LoadTextureFromResources("../settings"));
}

TEST(TextureScalerTest, TakesTheNearestPixelsOverSeveralFrames) {
    ManualTime time;
    const Handle<Texture2D> texture = Texture2D::Make(2, 2);
    const std::vector<Color> pixels = {Color(1, 0, 0, 1), Color(0, 1, 0, 1), Color(0, 0, 1, 1), Color(1, 1, 1, 1)};
    texture->SetPixels(pixels);
    const Task<> scaling = TextureScaler::Scale(texture, 4, 1, false, 2);
    EXPECT_TRUE(scaling.IsPending());
    for (int32_t i = 0; i < 3; ++i) time.RunFrame(0.1f);
    EXPECT_FALSE(scaling.IsPending());
    const std::vector<Color> scaled = texture->Pixels();
    ASSERT_EQ(scaled.size(), 4u);
    EXPECT_EQ(scaled[1].r, 1);
    EXPECT_EQ(scaled[2].g, 1);
    DestroyObject(texture);
}

} // namespace
} // namespace orvanta
