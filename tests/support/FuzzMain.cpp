#include "engine/Scene.h"
#include "support/Fuzz.h"

#include <QGuiApplication>
#include <QTemporaryDir>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <random>
#include <signal.h>
#include <unistd.h>

// Changes valid inputs at random and feeds them to LLVMFuzzerTestOneInput. The same --seed gives the same inputs in the
// same order. An input that ends the program is kept in a file; given as an argument, that file is run alone.

namespace {
constexpr unsigned SECONDS_FOR_ONE_INPUT = 20;
constexpr std::size_t MAX_SIZE = 1 << 20;

std::string s_Input;
std::FILE* s_Console = stderr;

void KeepInput()
{
    const char* file = "fuzz-failure.bin";
    std::ofstream(file, std::ios::binary).write(s_Input.data(), static_cast<std::streamsize>(s_Input.size()));
    std::fprintf(s_Console,
                 "The input (%zu bytes) is in %s; run this program with it as the argument to see it again.\n",
                 s_Input.size(), file);
}

void EndOnSignal(int signal)
{
    if (signal == SIGALRM)
        std::fprintf(s_Console, "One input took more than %u seconds.\n", SECONDS_FOR_ONE_INPUT);
    KeepInput();
    _exit(1);
}

void RunInput()
{
    alarm(SECONDS_FOR_ONE_INPUT);
    // A copy of the exact size, so that reading one byte too far is noticed.
    const std::vector<std::uint8_t> bytes(s_Input.begin(), s_Input.end());
    LLVMFuzzerTestOneInput(bytes.data(), bytes.size());
    alarm(0);
}

class Mutator
{
public:
    Mutator(std::vector<std::string> seeds, std::uint64_t seed) : m_Seeds(std::move(seeds)), m_Random(seed) {}

    std::string Next()
    {
        std::string input = m_Seeds[Below(m_Seeds.size())];
        for (std::size_t changes = 1 + Below(6); changes > 0; --changes)
            Change(input);
        input.resize(std::min(input.size(), MAX_SIZE));
        return input;
    }

private:
    // Not a standard distribution: those differ between libraries, and a seed must mean the same everywhere.
    std::size_t Below(std::size_t limit) { return limit == 0 ? 0 : m_Random() % limit; }

    void Change(std::string& input)
    {
        static constexpr std::uint64_t EDGES[] = {
            0, 1, 0x7f, 0x80, 0xff, 0x7fff, 0xffff, 0x7fffffff, 0x80000000, 0xffffffff, ~0ull >> 1, ~0ull - 1, ~0ull};
        const std::size_t at = Below(input.size());
        const std::size_t length = std::min(input.size() - at, 1 + Below(Below(4) == 0 ? 256 : 8));
        switch (Below(8)) {
        case 0: // one bit
            if (!input.empty())
                input[at] = static_cast<char>(input[at] ^ (1 << Below(8)));
            break;
        case 1: // any bytes
            for (std::size_t i = 0; i < length; ++i)
                input[at + i] = static_cast<char>(m_Random());
            break;
        case 2: // a number at the edge of its range, little-endian, of 1, 2, 4 or 8 bytes
        {
            const std::uint64_t edge = EDGES[Below(std::size(EDGES))];
            const std::size_t width = std::min<std::size_t>(input.size() - at, std::size_t{1} << Below(4));
            for (std::size_t i = 0; i < width; ++i)
                input[at + i] = static_cast<char>(edge >> (8 * i));
            break;
        }
        case 3: // a number in a text
        {
            static const char* const NUMBERS[] = {"-1", "0", "99999999999999999999", "1e999", "NaN", "-0.0", ""};
            const std::size_t digit = input.find_first_of("0123456789", at);
            if (digit != std::string::npos) {
                const std::size_t end = std::min(input.find_first_not_of("0123456789.", digit), input.size());
                input.replace(digit, end - digit, NUMBERS[Below(std::size(NUMBERS))]);
            }
            break;
        }
        case 4:
            input.erase(at, length);
            break;
        case 5: // repeat a piece, sometimes often
            for (std::size_t times = Below(8) == 0 ? 200 : 1; times > 0 && input.size() < MAX_SIZE; --times)
                input.insert(at, input.substr(at, length));
            break;
        case 6: // a piece of another seed
        {
            const std::string& other = m_Seeds[Below(m_Seeds.size())];
            input.insert(at, other, Below(other.size()), 1 + Below(64));
            break;
        }
        default: // broken off
            if (Below(4) == 0)
                input.resize(at);
        }
    }

    std::vector<std::string> m_Seeds;
    std::mt19937_64 m_Random;
};
} // namespace

// For programs without seeds of their own.
__attribute__((weak)) std::vector<std::string> FuzzSeeds()
{
    return {};
}

#if defined(__SANITIZE_ADDRESS__)
extern "C" void __sanitizer_set_death_callback(void (*callback)());
extern "C" const char* __asan_default_options()
{
    return "max_allocation_size_mb=1024";
}
#endif

int main(int argc, char** argv)
{
    double seconds = 5;
    std::uint64_t seed = 1;
    std::vector<std::string> files;
    for (int i = 1; i < argc; ++i) {
        const std::string argument = argv[i];
        if (argument == "--seconds" && i + 1 < argc)
            seconds = std::atof(argv[++i]);
        else if (argument == "--seed" && i + 1 < argc)
            seed = std::strtoull(argv[++i], nullptr, 10);
        else
            files.push_back(argument);
    }

    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_QPA_OFFSCREEN_NO_GLX", "1"); // no OpenGL, be there a display or not
    const QTemporaryDir home;
    qputenv("VELDRIN_HOME", home.path().toUtf8());
    QGuiApplication application(argc, argv);
    // A refused input may well be logged; thousands of such lines would hide the one that matters.
    stderr = std::fopen("/dev/null", "w");
    qInstallMessageHandler([](QtMsgType, const QMessageLogContext&, const QString&) {});

    signal(SIGALRM, EndOnSignal);
#if defined(__SANITIZE_ADDRESS__)
    __sanitizer_set_death_callback(KeepInput);
    signal(SIGABRT, EndOnSignal);
#else
    for (int fault : {SIGSEGV, SIGABRT, SIGFPE, SIGBUS})
        signal(fault, EndOnSignal);
#endif

    for (const std::string& file : files) {
        std::ifstream stream(file, std::ios::binary);
        if (!stream) {
            std::fprintf(s_Console, "Cannot read %s\n", file.c_str());
            return 2;
        }
        s_Input.assign(std::istreambuf_iterator<char>(stream), {});
        RunInput();
    }
    if (!files.empty())
        return 0;

    std::vector<std::string> seeds = FuzzSeeds();
    seeds.emplace_back();
    for (const std::string& valid : seeds) {
        s_Input = valid;
        RunInput();
    }
    Mutator mutator(std::move(seeds), seed);
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    std::size_t runs = 0;
    for (; std::chrono::steady_clock::now() < end; ++runs) {
        s_Input = mutator.Next();
        RunInput();
    }
    std::printf("%zu inputs, seed %llu\n", runs, static_cast<unsigned long long>(seed));
    Scene::Clear(); // before what the objects in it refer to
    return 0;
}
