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
class SymbolTable {
public:
    SymbolTable() {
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
            const Elf64_Shdr& names = sections[section.sh_link];
            _names = View<char>(names.sh_offset, names.sh_size);
            for (const Elf64_Sym& symbol : View<Elf64_Sym>(section.sh_offset, section.sh_size / sizeof(Elf64_Sym))) {
                if (ELF64_ST_TYPE(symbol.st_info) == STT_FUNC && symbol.st_size > 0 && symbol.st_name < _names.size())
                    _functions.push_back({symbol.st_value, static_cast<uint32_t>(symbol.st_size), symbol.st_name});
            }
        }
        std::sort(_functions.begin(), _functions.end(), [](auto& a, auto& b) { return a.start < b.start; });
        dl_iterate_phdr(
            [](dl_phdr_info* info, size_t, void* base) {
                // The program itself comes first.
                *static_cast<uintptr_t*>(base) = info->dlpi_addr;
                return 1;
            },
            &_base);
    }

    const char* NameAt(uintptr_t place) const {
        place -= _base;
        auto next = std::upper_bound(_functions.begin(), _functions.end(), place,
                                     [](uintptr_t at, const Function& function) { return at < function.start; });
        if (next == _functions.begin()) return nullptr;
        const Function& function = *--next;
        return place < function.start + function.size ? _names.data() + function.name : nullptr;
    }

private:
    struct Function {
        uintptr_t start;
        uint32_t size, name;
    };
    template <class T> std::span<const T> View(size_t offset, size_t count) const { // none: it would leave the file
        if (offset > _image.size() || count > (_image.size() - offset) / sizeof(T)) return {};
        return {reinterpret_cast<const T*>(_image.data() + offset), count};
    }

    std::span<const char> _image, _names;
    std::vector<Function> _functions;
    uintptr_t _base = 0;
};

} // namespace

std::string FunctionAt(const void* place) {
    // Errors are written until the very end of the program.
    static const SymbolTable& table = *new SymbolTable;
    // A return address lies behind its call.
    const char* name = table.NameAt(reinterpret_cast<uintptr_t>(place) - 1);
    Dl_info info;
    if (!name && dladdr(place, &info)) name = info.dli_sname;
    if (!name) return {};
    std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(name, nullptr, nullptr, nullptr), std::free);
    return text ? text.get() : name;
}

} // namespace orvanta
