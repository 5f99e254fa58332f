"""Building blocks of the game's sounds: struck bars, bubbles, air and grains, at 48 kHz, mono.

Everything random is seeded, so that the same sound comes out again. Loops are made on a circle: noise and tones repeat
exactly after their length, and what rings beyond the end is added to the beginning."""
import numpy as np
from scipy import signal

RATE = 48000
PENTATONIC = (0, 2, 4, 7, 9)                               # everything is tuned to C, so that sounds may overlap


def times(seconds):
    return np.arange(round(seconds * RATE)) / RATE


def note(step):
    """Frequency of a step of the pentatonic scale; 0 is middle C, 5 the C above."""
    return 261.63 * 2 ** (step // 5 + PENTATONIC[step % 5] / 12)


# ------------------------------------------------------------------ sources
def struck(frequency, partials, seconds=None, soft=.002):
    """A bar that rings: (ratio, level, time to fall to a third) for each partial."""
    t = times(seconds or 5 * max(d for _, _, d in partials))
    y = sum(a * np.sin(2 * np.pi * frequency * r * t) * np.exp(-t / d) for r, a, d in partials if frequency * r < 15000)
    return y * np.minimum(1, t / soft)


def marimba(step, level=1.0):
    f = note(step)
    d = .28 * (440 / f) ** .5
    return level * struck(f, ((1, 1, d), (3.93, .22, d * .35), (9.6, .05, d * .12)))


def bell(step, level=1.0, ring=.45):
    """Small glockenspiel, soft mallet."""
    f = note(step)
    d = ring * (1500 / f) ** .4
    return level * struck(f, ((1, 1, d), (2.76, .22, d * .4), (5.4, .05, d * .15)), soft=.003)


def wood(frequency, level=1.0, dry=1.0):
    """Knock on a wooden block."""
    return level * struck(frequency, ((1, 1, .035 / dry), (2.4, .45, .018 / dry), (3.9, .18, .010 / dry), (6.2, .06, .006)), soft=.0008)


def glide(start, end, seconds, curve=1.0, shape=None):
    """Sine that slides from one frequency to another."""
    t = times(seconds)
    f = start * (end / start) ** (t / seconds) ** curve
    return np.sin(2 * np.pi * np.cumsum(f) / RATE) * (bump(t, seconds) if shape is None else shape(t))


def bubble(start, end, seconds=.09):
    """The pop that buttons make."""
    return glide(start, end, seconds * 2.2, .6, lambda t: np.minimum(1, t / .002) * np.exp(-t / (seconds * .35)))


def noise(seconds, low, high, seed, tilt=-3.0):
    """Noise between two frequencies with soft edges, falling by tilt dB an octave; repeats without a seam."""
    n = round(seconds * RATE)
    f = np.fft.rfftfreq(n, 1 / RATE)
    rng = np.random.default_rng(seed)
    x = np.log2(np.maximum(f, 1))
    edge = 1 / (1 + np.exp(-(x - np.log2(low)) * 6)) / (1 + np.exp((x - np.log2(high)) * 6))
    spectrum = edge * 10 ** (tilt * (x - np.log2(low)) / 20) * np.exp(1j * rng.uniform(0, 2 * np.pi, len(f)))
    spectrum[0] = 0
    y = np.fft.irfft(spectrum, n)
    return y / np.std(y)


def air(seconds, path, width, seed, shape):
    """Moving air: noise through a band whose middle follows path(0..1) in Hz."""
    t = times(seconds)
    f = np.clip(path(t / seconds), 40, 9000)
    y = tuned(tuned(noise(seconds, 80, 9000, seed, -2), f, width), f, width)
    return y / max(1e-9, np.std(y)) * shape(t)


def tuned(source, frequencies, width):
    """Band filter whose middle may move with every sample."""
    g = np.tan(np.pi * frequencies / RATE)
    a = 1 / (1 + g * (g + 1 / width))
    first = second = 0.0
    out = np.empty(len(source))
    for i in range(len(source)):
        out[i] = a[i] * (first + g[i] * (source[i] - second))
        low = second + g[i] * out[i]
        first, second = 2 * out[i] - first, 2 * low - second
    return out


# ------------------------------------------------------------------ shaping
def bump(t, seconds, rise=.25, power=2.0):
    """Swells until rise and dies away; zero at both ends."""
    x = np.clip(t / seconds, 0, 1)
    return np.where(x < rise, np.sin(x / rise * np.pi / 2) ** 2, np.cos((x - rise) / (1 - rise) * np.pi / 2) ** power)


def fall(t, seconds, soft=.003):
    return np.minimum(1, t / soft) * np.exp(-t / seconds)


def band(y, low, high, order=2):
    """Filtered forwards and backwards, so that nothing moves in time."""
    return signal.sosfiltfilt(signal.butter(order, (low, min(high, 20000)), 'band', fs=RATE, output='sos'), y)


def mix(*parts):
    """(start in seconds, sound) pairs on one track."""
    out = np.zeros(max(round(at * RATE) + len(y) for at, y in parts))
    for at, y in parts:
        i = round(at * RATE)
        out[i:i + len(y)] += y
    return out


def circle(seconds, *parts):
    """The same for a loop: what goes beyond the end comes in at the beginning."""
    n = round(seconds * RATE)
    out = np.zeros(n)
    for at, y in parts:
        np.add.at(out, (round(at * RATE) + np.arange(len(y))) % n, y)
    return out


def waves(seconds, *cycles):
    """Slow movement round 1 that repeats with a loop: (whole cycles a loop, depth, phase)."""
    t = times(seconds) / seconds
    return 1 + sum(depth * np.sin(2 * np.pi * (n * t + phase)) for n, depth, phase in cycles)


def room(y, wet=.10, seconds=.22, loop=False):
    """A little room round a dry sound."""
    t = times(seconds * 4)
    tail = noise(len(t) / RATE, 300, 5000, 99) * np.exp(-t / seconds) * np.minimum(1, t / .008)
    tail /= np.sqrt((tail ** 2).sum())
    if loop:
        n = len(y)
        folded = np.zeros(n)
        np.add.at(folded, np.arange(len(tail)) % n, tail)
        return y + wet * np.fft.irfft(np.fft.rfft(y) * np.fft.rfft(folded), n)
    return np.concatenate([y, np.zeros(len(tail))]) + wet * np.pad(signal.fftconvolve(y, tail), (0, 1))


# ------------------------------------------------------------------ loudness
def loudness(y):
    """Loudest 0.4 s in LUFS, weighted as in ITU-R BS.1770."""
    shelf = signal.sosfilt([[1.53512485958697, -2.69169618940638, 1.19839281085285, 1, -1.69065929318241, 0.73248077421585]], y)
    k = signal.sosfilt([[1, -2, 1, 1, -1.99004745483398, 0.99007225036621]], shelf)
    n = round(.4 * RATE)
    total = np.cumsum(np.concatenate([k ** 2, np.zeros(n)]))
    return -.691 + 10 * np.log10(max((total[n:] - total[:-n]).max() / n, 1e-12))


def finish(y, target, loop=False):
    """At the wanted loudness, never above -3 dB; one-shots end in silence."""
    y = y - y.mean()
    if not loop:
        y = y[:np.nonzero(np.abs(y) > np.abs(y).max() * .006)[0][-1] + 1]
        n = min(len(y) // 3, round(.08 * RATE))
        y[-n:] *= np.cos(np.linspace(0, np.pi / 2, n)) ** 2
    y = y * 10 ** ((target - loudness(y)) / 20)
    top = np.abs(y).max()
    return y * min(1, .7 / top)
