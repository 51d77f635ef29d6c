/*
 * Runs the benchmarks chosen on the command line. The exit code is 0 only if at least one ran;
 * unknown arguments and exceptions give 1.
 */
#include <benchmark/benchmark.h>

#include <cstdio>
#include <exception>

int main(int count, char** words) {
    benchmark::Initialize(&count, words);
    if (benchmark::ReportUnrecognizedArguments(count, words)) return 1;
    try {
        return benchmark::RunSpecifiedBenchmarks() > 0 ? 0 : 1;
    } catch (const std::exception& e) {  // caught, so that temporary folders are removed
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
}
