#pragma once

#include <random>

/// Numbers by chance; the same seed gives the same ones on every machine.
class Random
{
public:
    explicit Random(unsigned seed = std::random_device()()) : m_Engine(seed) {}

    /// For whoever needs no sequence of their own. Assign to it to make a run repeatable.
    static Random& Shared()
    {
        static Random s_Shared;
        return s_Shared;
    }

    unsigned Bits() { return m_Engine(); }
    /// 0 up to, but not including, 1.
    float Float() { return float(Bits() >> 8) / 16777216.0f; }
    float Float(float from, float to) { return from + (to - from) * Float(); }
    /// From the first up to, but not including, the second, if that is greater.
    int Int(int from, int end)
    {
        const unsigned long long range = end > from ? (long long)end - from : 1;
        return int(from + (long long)((range * Bits()) >> 32));
    }

private:
    std::mt19937 m_Engine;
};
