#include "engine/base/NotBuilt.h"

int main() {
    std::printf("Orvanta %s\n", ORVANTA_VERSION);
    orvanta::ListNotBuilt();
}
