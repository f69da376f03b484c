/*
 * Reads, writes, lists and deletes whole files through system calls; a failure that is thrown is a
 * FileError with the path and the system's reason. Write fills a new file beside the target and
 * renames it over the old one. If the program is killed in between, the new file stays, and
 * DeleteLeftovers knows it by its name. The async pair runs Read and Write on a worker, and
 * WriteAsync chains the writes of one path through a shared map.
 */
#include "engine/scene/Files.h"

#include <fcntl.h>
#include <signal.h>
#include <sys/stat.h>
#include <unistd.h>

namespace orvanta {

namespace fs = std::filesystem;

namespace {

[[noreturn]] void Fail(const std::string& path, int code) {
    throw FileError(path + ": " + std::generic_category().message(code), code);
}

void WriteAll(int file, BytesView data, const std::string& path) {
    while (!data.empty()) {
        const ssize_t written = write(file, data.data(), data.size());
        if (written < 0 && errno == EINTR) continue;
        // A write of zero bytes sets no errno and would repeat forever, so it counts as an I/O
        // error.
        if (written <= 0) Fail(path, written < 0 ? errno : EIO);
        data = data.subspan(size_t(written));
    }
}

DateTime ToDateTime(const timespec& time) {
    // A tick is 100 ns: 1500 ns past the second add 15 ticks.
    return DateTime(DateTime::FromUnixSeconds(time.tv_sec).Ticks() + time.tv_nsec / 100, DateTime::Kind::Utc);
}

} // namespace

bool Files::Exists(const std::string& path) {
    std::error_code error;
    return fs::exists(path, error);
}

std::optional<Bytes> Files::Read(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) {
        // ENOTDIR means that a parent in the path is no folder, so the file cannot exist either.
        if (errno == ENOENT || errno == ENOTDIR) return std::nullopt;
        Fail(path, errno);
    }
    struct stat facts {};
    fstat(file, &facts);
    // With 10 bytes told, the first read fills them, the buffer grows to 4106, the next read gives
    // 0 and the last resize cuts back to 10. An empty file gives empty bytes, not none.
    Bytes data(size_t(std::max<off_t>(facts.st_size, 0)));
    size_t size = 0;
    while (true) {
        // The file grew, or its size is not told.
        if (size == data.size()) data.resize(size + 4096);
        const ssize_t got = read(file, data.data() + size, data.size() - size);
        if (got < 0 && errno == EINTR) continue;
        if (got < 0) {
            // close may change errno, so the reason is kept first.
            const int code = errno;
            close(file);
            Fail(path, code);
        }
        if (got == 0) break;
        size += size_t(got);
    }
    close(file);
    data.resize(size);
    return data;
}

// Written beside the old file and put in its place: a half-written cache would be read back as valid.
void Files::Write(const std::string& path, BytesView data) {
    static std::atomic<uint32_t> count = 0;
    const fs::path folder = fs::path(path).parent_path();
    std::error_code error;
    if (!folder.empty()) fs::create_directories(folder, error);
    // Process id and count keep concurrent writers apart, and the shared folder lets rename
    // replace the target in one step.
    const std::string fresh = path + "." + std::to_string(getpid()) + "-" + std::to_string(++count) + ".new";
    const int file = open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0) Fail(path, errno);
    try {
        WriteAll(file, data, path);
        // The content has to be on the disk before rename gives it the real name.
        if (fsync(file) != 0) Fail(path, errno);
    } catch (...) {
        close(file);
        unlink(fresh.c_str());
        throw;
    }
    close(file);
    if (rename(fresh.c_str(), path.c_str()) == 0) return;
    const int code = errno;
    unlink(fresh.c_str());
    Fail(path, code);
}

void Files::Touch(const std::string& path) {
    std::error_code error;
    const fs::path folder = fs::path(path).parent_path();
    if (!folder.empty()) fs::create_directories(folder, error);
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0600);
    if (file < 0) Fail(path, errno);
    futimens(file, nullptr);
    close(file);
}

bool Files::Delete(const std::string& path) {
    std::error_code error;
    const bool existed = fs::remove(path, error);
    if (error) Fail(path, error.value());
    return existed;
}

void Files::DeleteLeftovers(const std::string& folder) {
    for (const Entry& entry : List(folder)) {
        std::error_code error;
        // List follows links, so a link to a folder counts as a folder; entering it could leave
        // the tree or go in circles.
        if (entry.IsFolder && !fs::is_symlink(entry.Path, error)) DeleteLeftovers(entry.Path);
        if (entry.IsFolder || !entry.Path.ends_with(".new")) continue;
        int writer = 0, count = 0;
        // "a.bin.1234-5.new" has the stem "a.bin.1234-5", whose extension ".1234-5" gives writer
        // 1234. Signal 0 only asks whether that process exists, and ESRCH says it does not.
        const std::string mark = fs::path(entry.Path).stem().extension().string();
        if (std::sscanf(mark.c_str(), ".%d-%d", &writer, &count) == 2 && kill(writer, 0) != 0 && errno == ESRCH)
            fs::remove(entry.Path, error);
    }
}

std::vector<Files::Entry> Files::List(const std::string& folder) {
    std::vector<Entry> entries;
    std::error_code error;
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
        struct stat facts {};
        if (stat(entry->path().c_str(), &facts) != 0) continue; // gone meanwhile
        entries.push_back({entry->path().string(), S_ISDIR(facts.st_mode), int64_t(facts.st_size),
                           ToDateTime(facts.st_ctim), ToDateTime(facts.st_atim), ToDateTime(facts.st_mtim)});
    }
    return entries;
}

Task<std::optional<Bytes>> Files::ReadAsync(std::string path) {
    return RunOnWorker<std::optional<Bytes>>([path = std::move(path)] { return Read(path); });
}

Task<> Files::WriteAsync(std::string path, Bytes data) {
    static std::map<std::string, Task<>>& writing = *new std::map<std::string, Task<>>;
    const Task<> earlier = writing[path];
    // The lambda captures nothing: it is gone when WriteAsync returns, while its parameters live
    // on in the coroutine.
    const auto write = [](Task<> before, std::string to, std::shared_ptr<const Bytes> content) -> Task<> {
        try {
            if (before) co_await before;
        } catch (...) { // its own caller hears of it
        }
        co_await RunOnWorker<void>([to, content] { Write(to, *content); });
    };
    const Task<> task = write(earlier, path, std::make_shared<const Bytes>(std::move(data)));
    writing[path] = task;
    // Finished writes need no successor to wait for them, so the map holds no more than the
    // pending ones.
    std::erase_if(writing, [](const auto& entry) { return !entry.second.IsPending(); });
    return task;
}

} // namespace orvanta
