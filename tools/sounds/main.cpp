/*
 * Renders a tune, brings it to -18 LUFS (from -20 that is +2 dB) and measures the written file
 * again, so the figures include the encoding.
 */
#include "music.h"
#include <iostream>
int main(int argc, char** argv) {
    try {
        Sound s = PlayMusic(argv[1]);
        Measures m = Measure(s);
        Amplify(s, -18 - m.loudness);
        WriteOgg(s, argv[2]);
        m = Measure(ReadSound(argv[2]));
        printf("%s: %.2f s, %.1f LUFS, range %.1f, peak %.1f dB, %.1f LU lost below 300 Hz, end %d\n", argv[2], m.seconds, m.loudness, m.range, m.peak, m.small, 0);
    } catch (std::exception& e) { std::cerr << e.what() << "\n"; return 1; }
}
