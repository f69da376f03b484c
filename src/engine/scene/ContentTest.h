/*
 * A test fixture that makes a temporary folder, serves it as the content folder once Open is
 * called, and restores the former one afterwards.
 */
#pragma once

#include "engine/scene/Files.h"
#include "engine/scene/SceneTest.h"
#include "engine/scene/assets/AssetStore.h"

namespace orvanta {

class ContentTest : public SceneTest { // with a content folder of its own
protected:
    ContentTest() : _former(AssetStore::Folder()) {
        char name[] = "/tmp/orvanta-test-XXXXXX";
        // mkdtemp overwrites the six X, so the name has to be a writable array.
        _folder = mkdtemp(name);
    }
    ~ContentTest() override {
        // The scene ends while its content folder is still there.
        Lifecycle::EndAll();
        AssetStore::SetFolder(_former);
        std::filesystem::remove_all(_folder);
    }
    const std::string& Folder() const { return _folder; }
    void Write(const std::string& path, std::string_view text) const {
        Files::Write(_folder + "/" + path, Bytes(text.begin(), text.end()));
    }
    void Open() const { AssetStore::SetFolder(_folder); }
    template <class T> T Await(const Task<T>& task) { // frames until it ends; workers take their own time
        while (task.IsPending()) Frame(0.01f);
        return task.Result();
    }

private:
    std::string _former, _folder;
};

} // namespace orvanta
