#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/DateTime.h"
#include "engine/base/Error.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class FileError : public Error { // path and the system's reason
public:
    explicit FileError(std::string message, int code = 0) : Error(std::move(message)), _code(code) {}
    bool IsOfFullDisk() const { return _code == ENOSPC || _code == EDQUOT; }

private:
    int _code; // the system's; 0: another reason
};

class Files { // whole files; any thread, but for the two with a task
public:
    struct Entry {
        std::string Path;
        bool IsFolder = false;
        int64_t Size = 0;
        DateTime Created, Accessed, Written;
    };
    static bool Exists(const std::string& path);
    static std::optional<Bytes> Read(const std::string& path);  // none: no such file
    static void Write(const std::string& path, BytesView data); // all or nothing; makes missing folders
    static void Touch(const std::string& path);                 // created when missing, written now
    static bool Delete(const std::string& path);                // false: there was none
    static void DeleteLeftovers(const std::string& folder);     // of writes whose program was killed, at any depth
    static std::vector<Entry> List(const std::string& folder);  // in the file system's order
    static Task<std::optional<Bytes>> ReadAsync(std::string path);
    static Task<> WriteAsync(std::string path, Bytes data); // those of one path land in call order
};

} // namespace orvanta
