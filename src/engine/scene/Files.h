#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/DateTime.h"
#include "engine/base/Error.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

// Holds the path and the system's reason.
class FileError : public Error {
public:
    using Error::Error;
};

// Handles whole files. Any thread may call it, but for the two functions with a task.
class Files {
public:
    struct Entry {
        std::string Path;
        bool IsFolder = false;
        int64_t Size = 0;
        DateTime Created, Accessed, Written;
    };
    static bool Exists(const std::string& path);
    // Gives none when there is no such file.
    static std::optional<Bytes> Read(const std::string& path);
    // Writes all or nothing, and makes missing folders.
    static void Write(const std::string& path, BytesView data);
    // Creates the file when it is missing, and marks it as written now.
    static void Touch(const std::string& path);
    // Gives false when there was none.
    static bool Delete(const std::string& path);
    // Deletes those of writes whose program was killed, at any depth.
    static void DeleteLeftovers(const std::string& folder);
    // Lists in the file system's order.
    static std::vector<Entry> List(const std::string& folder);
    static Task<std::optional<Bytes>> ReadAsync(std::string path);
    // Writes of one path land in call order.
    static Task<> WriteAsync(std::string path, Bytes data);
};

} // namespace orvanta
