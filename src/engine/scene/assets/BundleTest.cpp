/*
 * Checks bundles from the packed bytes up to the asset catalogue, with small web servers on this
 * machine in place of a network. The fixture gives the tests an archive of two files and the
 * options for an Application. Tests that touch the cache make that Application first, because the
 * cache lies in its data folder. Counters in the servers show whether a request was made or the
 * cache answered.
 */
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/base/tasks/Frame.h"
#include "engine/draw/Sprite.h"
#include "engine/outside/Peer.h"
#include "engine/outside/WebRequest.h"
#include "engine/scene/Application.h"
#include "engine/scene/ContentTest.h"
#include "engine/scene/SystemInfo.h"
#include "engine/scene/TextAsset.h"
#include "engine/scene/assets/AssetCatalogue.h"
#include "engine/scene/assets/BundleArchive.h"

namespace orvanta {

namespace {

Bytes ToBytes(std::string_view text) {
    return Bytes(text.begin(), text.end());
}

// Promises more than it sends, then hangs up.
class BrokenServer {
public:
    BrokenServer() : _listener(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof(address);
        // The port is still 0, so the system chooses a free one; getsockname then tells which.
        bind(_listener, reinterpret_cast<sockaddr*>(&address), size);
        listen(_listener, 1);
        getsockname(_listener, reinterpret_cast<sockaddr*>(&address), &size);
        Port = ntohs(address.sin_port);
        _thread = std::thread([this] {
            // Serves a single connection. A negative result means that the listener was shut down
            // before anyone came.
            const int connection = accept(_listener, nullptr, nullptr);
            if (connection < 0) return;
            char question[2048];
            // The question is read before closing, as closing a socket with unread data can reset
            // the connection instead of ending it.
            if (read(connection, question, sizeof(question)) > 0) {
                // 5000 bytes are promised and 4 follow.
                const std::string_view answer = "HTTP/1.1 200 OK\r\nContent-Length: 5000\r\n\r\nOVB1";
                if (write(connection, answer.data(), answer.size()) < 0) return;
            }
            close(connection);
        });
    }
    ~BrokenServer() {
        // Ends an accept that still waits, so that the join below can return. A thread that is not
        // joined would end the whole program in its destructor.
        shutdown(_listener, SHUT_RDWR);
        close(_listener);
        _thread.join();
    }
    int32_t Port = 0;

private:
    int _listener;
    std::thread _thread;
};

class BundleTest : public ContentTest {
protected:
    // Only prepares `options`: a test can still change them before it makes an Application.
    BundleTest() {
        options.Headless = true;
        options.DataFolder = Folder() + "/data";
        options.ContentFolder = Folder();
        const PackedFile files[] = {
            {"Art/note", "txt", ToBytes("from afar")},
            {"Forms/Far", "json", ToBytes(R"({ "Name": "Far", "Children": [{ "Name": "Inner" }] })")}};
        archive = PackBundle(files);
    }
    ApplicationOptions options;
    Bytes archive;
};

} // namespace

TEST_F(BundleTest, ArchivesFromOutsideAreChecked) {
    ASSERT_EQ(UnpackBundle(archive).size(), 2u);
    // Cuts the archive at each possible place, so every field gets its turn to be incomplete.
    for (size_t size = 0; size < archive.size(); ++size)
        EXPECT_THROW(UnpackBundle(BytesView(archive).first(size)), FormatError) << size;
    // PackBundle takes these names unchecked, which is what lets the test build bad archives with
    // it.
    for (const std::string name : {"../up", "/top", "a/../../b", "", "a//b", "a\\b"}) {
        const PackedFile file{name, "txt", {}};
        EXPECT_THROW(UnpackBundle(PackBundle(std::span(&file, 1))), FormatError) << name;
    }
    // Mark and count take 8 bytes, "Art/note" 2 + 8 and "txt" 2 + 3, so the size begins at byte
    // 23. With all its bits set, it must be refused and not wrap around.
    Bytes huge = archive;
    // These bytes are the first file's size.
    std::fill_n(huge.begin() + 8 + 2 + 8 + 2 + 3, 8, uint8_t(0xff));
    EXPECT_THROW(UnpackBundle(huge), FormatError);
    // The last 8 bytes are the hash, so the content ends at the ninth from the end. One changed
    // bit has to be enough.
    Bytes damaged = archive;
    // This is the last byte of the last content.
    damaged[damaged.size() - 9] ^= 1;
    EXPECT_THROW(UnpackBundle(damaged), FormatError);
}

TEST_F(BundleTest, AFileThatNamesItselfIsNotReadForEver) {
    // The sprite names itself as its picture, and no other file has that name.
    const std::string text = R"({ "Picture": "Art/Snake" })";
    const PackedFile files[] = {{"Art/Snake", "sprite", Bytes(text.begin(), text.end())},
                                {"Art/Torn", "png", {1, 2, 3}}};
    const Handle<Bundle> bundle = Bundle::FromMemory(PackBundle(files))->Result();
    // That Load returns at all is the main point here. No sprite and a sprite without a texture
    // are both good answers.
    for (const char* name : {"Art/Torn", "Art/Snake"}) {
        const Sprite* sprite = bundle->Load<Sprite>(name);
        EXPECT_FALSE(sprite && sprite->GetTexture()) << name;
    }
    bundle->Unload(true);
}

TEST_F(BundleTest, ADamagedDeviceFileMakesNoNewPlayer) {
    // Each call makes an Application and ends it again, so an identifier that comes back must have
    // been kept in the folder.
    const auto identifierIn = [&](const std::string& folder) {
        options.DataFolder = Folder() + "/" + folder;
        const Application application(options);
        return SystemInfo::DeviceUniqueIdentifier();
    };
    const std::string first = identifierIn("one");
    EXPECT_NE(identifierIn("two"), first);
    // An emptied file and the rest of an interrupted write must not change the identifier, and the
    // rest is cleared away.
    Write("one/device", "");
    Write("one/device.4194303-1.new", "left by a kill");
    EXPECT_EQ(identifierIn("one"), first);
    EXPECT_FALSE(Files::Exists(Folder() + "/one/device.4194303-1.new"));
    // With the copy damaged as well, the old identifier is lost. That must be an error, not
    // quietly a new one.
    Write("two/device", "?");
    Write("two/device.copy", "?");
    EXPECT_THROW(identifierIn("two"), FileError);
}

TEST_F(BundleTest, ABundleGivesItsAssetsOnceAtATime) {
    const Ref<BundleLoad> load = Bundle::FromMemory(archive);
    ASSERT_TRUE(load->IsDone());
    const Handle<Bundle> bundle = load->Result();
    // The first bundle is still open, so the same content is refused.
    EXPECT_NE(Bundle::FromMemory(archive)->Error(), "");
    TextAsset* note = bundle->Load<TextAsset>("Art/note");
    ASSERT_TRUE(note);
    EXPECT_EQ(note->Text(), "from afar");
    // The text file gives no scene object, and the child "Inner" does not count as one of its own.
    EXPECT_EQ(bundle->LoadAll<SceneObject>().size(), 1u);
    const Handle<TextAsset> handle = note;
    // Ends the bundle but pins the shares of its files, so the note lives on.
    bundle->Unload(false);
    EXPECT_FALSE(bundle);
    EXPECT_TRUE(handle);
    // The content is free to be opened again, and this bundle makes a note of its own.
    const Handle<Bundle> again = Bundle::FromMemory(archive)->Result();
    const Handle<TextAsset> other = again->Load<TextAsset>("Art/note");
    // Ends the note although the test still has a handle to it.
    again->Unload(true);
    EXPECT_FALSE(other);
}

TEST_F(BundleTest, OneDownloadServesAllAndTheNextStart) {
    int32_t requests = 0;
    WebServer server("127.0.0.1:0");
    server.On("/far.bundle", [&](WebQuestion) -> Task<WebAnswer> {
        ++requests;
        co_return WebAnswer{200, {}, archive};
    });
    const std::string address = "http://127.0.0.1:" + std::to_string(server.Port());
    Write("far.json",
          R"({ "Bundles": [{ "Name": "far.bundle", "Address": "cdn/far.bundle", "Version": "7", "Size": 100 }],
        "Assets": [{ "Key": "Far/Note", "Kind": "TextAsset", "Bundle": "far.bundle", "Name": "Art/note", "Labels": ["far"] },
                   { "Key": "Far/Form", "Kind": "SceneObject", "Bundle": "far.bundle", "Name": "Forms/Far", "Labels": ["far"] }]})");
    // Dropping the first 3 letters turns "cdn/far.bundle" into "/far.bundle", the path that the
    // server knows.
    AssetCatalogue::SetAddressTransform(
        [&](const AssetLocation& location) { return address + location.InternalId.substr(3); });
    // Both starts use one data folder. The second does not load the catalogue again and still has
    // to find its keys.
    for (int32_t start = 0; start < 2; ++start) {
        const Application application(options);
        if (start == 0) EXPECT_TRUE(Await(AssetCatalogue::LoadCatalogue(Folder() + "/far.json").Wait()));
        const AssetLocations far = AssetCatalogue::Locations("far").Result();
        ASSERT_EQ(far.size(), 2u);
        // The 100 is what the catalogue says, not the archive's real length. Once cached, nothing
        // is left to load.
        EXPECT_EQ(AssetCatalogue::DownloadSize(far).Result(), start == 0 ? 100 : 0);
        auto note = AssetCatalogue::Load<TextAsset>("Far/Note");
        auto form = AssetCatalogue::Load<SceneObject>("Far/Form");
        EXPECT_EQ(Await(note.Wait())->Text(), "from afar");
        const Handle<SceneObject> copy = SceneObject::Instantiate(*Await(form.Wait()));
        EXPECT_EQ(AssetCatalogue::ClearDependencyCache("far").Result(), false) << "in use";
        note.Release();
        form.Release();
        // The copy keeps the needs of its template, so it stays although both loads are released
        // and the bundle is closed.
        EXPECT_TRUE(copy);
        EXPECT_FALSE(Bundle::IsAnyLoaded());
    }
    // Two assets in two starts, and still one request.
    EXPECT_EQ(requests, 1);
    // The transform refers to the local `address`, so it must not outlive this test.
    AssetCatalogue::SetAddressTransform(nullptr);
}

TEST_F(BundleTest, ABundleThatCannotBeStoredServesFromMemory) {
    const Application application(options);
    // A file where the folder should be makes the writes below it fail.
    Files::Write(Application::DataFolder() + "/bundles", {}); // no folder
    int32_t requests = 0;
    WebServer server("127.0.0.1:0");
    server.On("/", [&](WebQuestion) -> Task<WebAnswer> {
        ++requests;
        co_return WebAnswer{200, {}, archive};
    });
    std::string problem;
    AssetCatalogue::LoadFailed.Set([&](std::string_view, std::exception_ptr error) { problem = ErrorMessage(error); });
    const std::string address = "http://127.0.0.1:" + std::to_string(server.Port()) + "/one";
    const BundleVersion version = BundleVersion::FromNumber(1);
    // The first use puts the archive into memory when the write fails, and the second finds it
    // there.
    for (int32_t use = 0; use < 2; ++use) EXPECT_EQ(Await(BundleFiles::Fetch(address, version)), archive);
    EXPECT_EQ(requests, 1);
    // The last step of the address is enough, because storing marks that name too.
    EXPECT_TRUE(BundleCache::IsCached("one", version));
    EXPECT_THAT(problem, testing::StartsWith("Unable to write data: "));
    // The handler refers to the local `problem` and has to go before it does.
    AssetCatalogue::LoadFailed.Clear();
    Files::Delete(Application::DataFolder() + "/bundles");
    // Deleting by address must also remove the mark under "one", which the next line asks for.
    BundleFiles::Delete(address, version);
    EXPECT_FALSE(BundleCache::IsCached("one", version));
}

TEST_F(BundleTest, SeveralComeAtOnceAndOneThatFailsKeepsNoOtherAway) {
    const Application application(options);
    int32_t open = 0, most = 0;
    WebServer server("127.0.0.1:0");
    server.On("/", [&](WebQuestion question) -> Task<WebAnswer> {
        // `most` keeps the highest number of requests open at once. With fewer than six at a time
        // the loop below would not end, and more than six would fail the check for 6.
        most = std::max(most, ++open);
        // Each waits for company.
        while (most < 6) co_await Frame::Next();
        --open;
        co_return WebAnswer{question.Path == "/2" ? 404 : 200, {}, archive};
    });
    AssetLocations bundles;
    for (int32_t i = 0; i < 13; ++i) {
        const auto bundle = New<AssetLocation>();
        bundle->BundleName = "bundle" + std::to_string(i);
        bundle->InternalId = "http://127.0.0.1:" + std::to_string(server.Port()) + "/" + std::to_string(i);
        bundle->BundleSize = 100;
        bundles.push_back(bundle);
    }
    const AssetLoad<bool> download = AssetCatalogue::DownloadDependencies(bundles);
    // 13 bundles of 100 bytes each make 1300, known before anything has arrived.
    EXPECT_EQ(download.GetDownloadStatus().TotalBytes, 1300);
    EXPECT_THROW(Await(download.Wait()), WebRequestError);
    EXPECT_EQ(most, 6);
    // The other twelve arrived and were stored in spite of the failure, so only 100 of the 1300
    // remain.
    EXPECT_EQ(AssetCatalogue::DownloadSize(bundles).Result(), 100) << "the one that failed";
}

TEST_F(BundleTest, ATransferCutHalfWayLeavesNothing) {
    const Application application(options);
    const BrokenServer server;
    const std::string address = "http://127.0.0.1:" + std::to_string(server.Port) + "/cut";
    // A version is given, so a whole archive would have been stored.
    const Ref<BundleLoad> load = Bundle::Download(address, BundleVersion::FromNumber(1));
    // The failure comes as an empty handle and a text, not as an exception.
    EXPECT_FALSE(Await(load->Wait()));
    EXPECT_NE(load->Error(), "");
    EXPECT_FALSE(BundleCache::IsCached(address, BundleVersion::FromNumber(1)));
    // Neither a part of the archive nor a mark may stay, since storing begins only after the whole
    // answer was checked.
    EXPECT_TRUE(Files::List(Application::DataFolder() + "/bundles").empty());
}

} // namespace orvanta
