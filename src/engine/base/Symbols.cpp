/*
 * Turns code addresses into function names, first from the symbol table of the program's own file,
 * then through dladdr. The file is mapped once, at the first question, and stays mapped, so names
 * can be handed out as pointers into it. FunctionAt searches a sorted copy of the functions, while
 * LinkNameAt walks the mapped table itself and so needs no memory for a copy. When the file can't
 * be read or has no symbol table, the spans stay empty and only dladdr answers.
 */
#include "engine/base/Symbols.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <elf.h>
#include <fcntl.h>
#include <link.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace orvanta {
namespace {

// The program's own functions are not among its dynamic symbols: their names stand in the file's symbol table, which is
// looked at in place, since it can be larger than the program.
class ProgramFile {
public:
    ProgramFile() {
        int file = open("/proc/self/exe", O_RDONLY | O_CLOEXEC);
        struct stat status {};
        if (file < 0 || fstat(file, &status) != 0) return;
        void* image = mmap(nullptr, status.st_size, PROT_READ, MAP_PRIVATE, file, 0);
        close(file);
        if (image == MAP_FAILED) return;
        _image = {static_cast<const char*>(image), static_cast<size_t>(status.st_size)};

        auto header = View<Elf64_Ehdr>(0, 1);
        if (header.empty() || std::memcmp(header[0].e_ident, ELFMAG, SELFMAG) != 0) return;
        auto sections = View<Elf64_Shdr>(header[0].e_shoff, header[0].e_shnum);
        for (const Elf64_Shdr& section : sections) {
            if (section.sh_type != SHT_SYMTAB || section.sh_link >= sections.size()) continue;
            // The header of a symbol table gives in sh_link the index of the section that holds
            // its names.
            const Elf64_Shdr& names = sections[section.sh_link];
            _names = View<char>(names.sh_offset, names.sh_size);
            _symbols = View<Elf64_Sym>(section.sh_offset, section.sh_size / sizeof(Elf64_Sym));
        }
        dl_iterate_phdr(
            [](dl_phdr_info* info, size_t, void* base) {
                // The program itself comes first.
                *static_cast<uintptr_t*>(base) = info->dlpi_addr;
                // Anything but 0 ends the walk, so no library overwrites the base.
                return 1;
            },
            &_base);
    }

    std::span<const Elf64_Sym> Symbols() const { return _symbols; }
    // A symbol without a size covers no address, and a name offset beyond the name table must not
    // be followed.
    bool IsFunction(const Elf64_Sym& symbol) const {
        return ELF64_ST_TYPE(symbol.st_info) == STT_FUNC && symbol.st_size > 0 && symbol.st_name < _names.size();
    }
    const char* NameOf(uint32_t name) const { return _names.data() + name; }
    // In the file. A return address lies behind its call.
    uintptr_t CallBefore(const void* place) const { return reinterpret_cast<uintptr_t>(place) - 1 - _base; }

private:
    template <class T> std::span<const T> View(size_t offset, size_t count) const { // none: it would leave the file
        // Dividing what is left, instead of multiplying count, keeps a huge count from overflowing
        // past the check.
        if (offset > _image.size() || count > (_image.size() - offset) / sizeof(T)) return {};
        return {reinterpret_cast<const T*>(_image.data() + offset), count};
    }

    std::span<const char> _image, _names;
    std::span<const Elf64_Sym> _symbols;
    uintptr_t _base = 0;
};

const ProgramFile& TheFile() {
    // Errors are written until the very end of the program.
    static const ProgramFile& file = *new ProgramFile;
    return file;
}

class SymbolTable { // sorted, as errors are many
public:
    SymbolTable() {
        for (const Elf64_Sym& symbol : TheFile().Symbols()) {
            if (TheFile().IsFunction(symbol))
                _functions.push_back({symbol.st_value, static_cast<uint32_t>(symbol.st_size), symbol.st_name});
        }
        std::sort(_functions.begin(), _functions.end(), [](auto& a, auto& b) { return a.start < b.start; });
    }

    const char* NameAt(uintptr_t place) const {
        auto next = std::upper_bound(_functions.begin(), _functions.end(), place,
                                     [](uintptr_t at, const Function& function) { return at < function.start; });
        if (next == _functions.begin()) return nullptr;
        // The last function that starts at or before the place. It may end earlier: with one at
        // 0x100 of size 0x20 and the next at 0x200, 0x130 lies in neither and gets null.
        const Function& function = *--next;
        return place < function.start + function.size ? TheFile().NameOf(function.name) : nullptr;
    }

private:
    struct Function {
        uintptr_t start;
        uint32_t size, name;
    };
    std::vector<Function> _functions;
};

} // namespace

std::string FunctionAt(const void* place) {
    static const SymbolTable& table = *new SymbolTable;
    const char* name = table.NameAt(TheFile().CallBefore(place));
    Dl_info info;
    if (!name && dladdr(place, &info)) name = info.dli_sname;
    return name ? Readable(name) : std::string();
}

const char* LinkNameAt(const void* place) {
    const uintptr_t call = TheFile().CallBefore(place);
    for (const Elf64_Sym& symbol : TheFile().Symbols())
        if (call >= symbol.st_value && call - symbol.st_value < symbol.st_size && TheFile().IsFunction(symbol))
            return TheFile().NameOf(symbol.st_name);
    Dl_info info;
    return dladdr(place, &info) ? info.dli_sname : nullptr;
}

std::string Readable(const char* linkName) {
    // The demangler returns memory from malloc, hence std::free, and null for a name that isn't
    // mangled, such as "main", which is then returned as it is.
    std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(linkName, nullptr, nullptr, nullptr), std::free);
    return text ? text.get() : linkName;
}

} // namespace orvanta
