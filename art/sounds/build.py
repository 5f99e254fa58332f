"""Writes the game's sounds as Ogg Vorbis: python3 build.py OUT [NAME ...]"""
import os
import subprocess
import sys

import numpy as np
from scipy.io import wavfile

import synth
from synth import *

#          loudness in LUFS of each kind
CLICK, EFFECT, REWARD, LOOP, NATURE = -30, -23, -21, -27, -33


def scatter(seed, count, start, length, make, thin=1.0):
    """count sounds at random times, ever fewer towards the end; make(i, random) gives each."""
    rng = np.random.default_rng(seed)
    at = start + length * np.sort(rng.uniform(0, 1, count) ** (1 + thin))
    return [(t, make(i, rng)) for i, t in enumerate(at)]


def clink(step, level=1.0):
    """One coin on another."""
    return mix((0, bell(step, level, .22)), (0, wood(note(step) * 1.5, level * .15)))


# ------------------------------------------------------------------ interface
def button():
    return mix((0, bubble(420, 640)), (0, wood(900, .25)))


def back_button():
    return mix((0, bubble(560, 360)), (0, wood(700, .25)))


def tab_click():
    return mix((0, wood(1050, .6)), (0, bubble(620, 760, .05) * .6))


def tick():
    return wood(1500, 1, 1.6)


def switch():
    return mix((0, wood(800)), (.055, wood(1200, .8)))


def counter():
    return mix((0, bell(13, .5, .10)), (0, wood(1800, .4, 2)))


def countdown():
    return mix((0, marimba(8)), (0, wood(880, .3)))


def locked():
    return mix((0, wood(190, 1, .7)), (.10, wood(170, .9, .7)))


def card_flip():
    return air(.16, lambda x: 900 + 2600 * x, 2, 5, lambda t: bump(t, .16, .4))


def spray():
    return air(.35, lambda x: 4200 - 1800 * x, 1.2, 6, lambda t: bump(t, .35, .12))


def tuning():
    return mix(*((i * .045, wood(700 + 60 * i, .5 + .08 * i, 1.5)) for i in range(6)))


def tutorial():
    return room(mix((0, marimba(7)), (.14, marimba(9)), (.14, bell(14, .2))))


def achieved():
    return room(mix(*((i * .075, bell(s, .8)) for i, s in enumerate((10, 12, 14)))))


def success():
    return room(mix(*((i * .09, marimba(s)) for i, s in enumerate((5, 7, 8, 10))), (.36, bell(15, .35)), (.42, bell(17, .25))))


def upgrade():
    return room(mix((0, bubble(330, 700, .07)), (.06, marimba(8)), (.13, marimba(10)), (.17, bell(15, .3))))


# ------------------------------------------------------------------ launch and run
def launch_throw():
    """Rubber lets go, a spring sings, air rushes past."""
    spring = glide(150, 95, .55, .5, lambda t: fall(t, .14)) * (1 + .5 * np.sin(2 * np.pi * 23 * times(.55)))
    rush = air(.75, lambda x: 500 + 2300 * np.sin(np.pi * x ** .7), 1.6, 11, lambda t: bump(t, .75, .22))
    return room(mix((0, wood(240, .9, .8)), (0, spring * .8), (.02, rush * .35)), .08)


def launcher_mount():
    return room(mix((0, wood(220, .9, .7)), (.09, wood(340, .7)), (.09, glide(210, 320, .22, 1, lambda t: fall(t, .06)) * .35), (.19, wood(520, .6))), .08)


def power_up():
    steps = mix(*((i * .055, marimba(s, .6 + .07 * i)) for i, s in enumerate((5, 7, 8, 10, 12))))
    return room(mix((0, glide(180, 720, .5, 1.3, lambda t: bump(t, .5, .7)) * .35), (0, steps), (.1, air(.6, lambda x: 600 + 3000 * x, 1.5, 12, lambda t: bump(t, .6, .6)) * .16)))


def ramp_jump():
    whoop = glide(260, 760, .34, .8, lambda t: bump(t, .34, .35)) * .55
    return room(mix((0, wood(260, .6, .8)), (0, whoop), (.03, air(.5, lambda x: 700 + 1900 * x, 1.6, 13, lambda t: bump(t, .5, .3)) * .2)), .08)


def fall_impact():
    thud = glide(130, 62, .30, .5, lambda t: fall(t, .075, .002))
    dust = band(noise(.22, 150, 1600, 14) * fall(times(.22), .05), 120, 1800) * .2
    return mix((0, thud), (0, dust), (.003, wood(330, .5, .8)))


def death_crash():
    """A wooden toy falls to pieces."""
    pieces = scatter(21, 20, .03, .85, lambda i, r: wood(r.uniform(260, 900), r.uniform(.3, .8) * .95 ** i, .8), .4)
    return room(mix((0, fall_impact() * .5), (0, band(noise(.3, 200, 3500, 22) * fall(times(.3), .06), 150, 4000) * .18), *pieces, (.30, glide(420, 160, .6, 1, lambda t: bump(t, .6, .1)) * .12)), .08)


def stopped():
    """The top wobbles ever faster and lies down."""
    at, gap, hits = 0.0, .15, []
    while gap > .028:
        hits.append((at, wood(230 + 500 * (.15 - gap), .25 + 3.5 * gap, .8)))
        at, gap = at + gap, gap * .86
    return room(mix(*hits, (at + .02, wood(190, .9, .7)), (at + .04, marimba(3, .35))), .08)


def crate_break():
    planks = scatter(31, 14, .015, .42, lambda i, r: wood(r.uniform(300, 1100), r.uniform(.35, .8) * .93 ** i, .9), .5)
    return room(mix((0, wood(180, 1, .7)), (0, band(noise(.12, 300, 5000, 32) * fall(times(.12), .022), 250, 5000) * .22), *planks), .07)


def collect():
    return room(mix((0, bell(14, .8, .16)), (.055, bell(17, .7, .22))), .05, .12)


# ------------------------------------------------------------------ rewards and upgrades
def coins(seed, count, length):
    return scatter(seed, count, 0, length, lambda i, r: clink(int(r.choice((12, 13, 14, 15, 17))), r.uniform(.25, .6)), .35)


def finish_coin_blast():
    pop = mix((0, bubble(240, 620, .10)), (0, air(.4, lambda x: 2600 - 1200 * x, 1.2, 41, lambda t: bump(t, .4, .1)) * .18))
    return room(mix((0, pop), *((.05 + t, y) for t, y in coins(42, 16, .95))))


def chest_open():
    creak = mix(*((i * .032, wood(260 + 9 * i, .22 + .01 * i, 1.3)) for i in range(10)))
    shine = mix(*((i * .07, bell(s, .55)) for i, s in enumerate((10, 12, 13, 15, 17))))
    chord = mix(*((0, marimba(s, .6)) for s in (5, 7, 8)))
    return room(mix((0, creak), (.30, wood(210, .7, .7)), (.34, chord), (.36, shine)), .14, .3)


def visual_upgrade_milestone():
    run = mix(*((i * .085, marimba(s)) for i, s in enumerate((5, 7, 8, 10, 12))))
    chord = mix(*((0, marimba(s, .6)) for s in (5, 8, 10, 12)), *((.03 * i, bell(s, .35)) for i, s in enumerate((15, 17, 18, 20))))
    return room(mix((0, run), (.46, chord)), .15, .32)


def bloom_intro():
    rise = glide(196, 392, .9, 1.2, lambda t: bump(t, .9, .75)) * .3
    shimmer = scatter(51, 9, .15, .75, lambda i, r: bell(int(r.integers(10, 18)), .16 + .02 * i))
    return room(mix((0, rise), (0, air(.95, lambda x: 500 + 2200 * x, 1.4, 52, lambda t: bump(t, .95, .7)) * .2), *shimmer), .14)


def bloom_part_change():
    ratchet = mix(*((i * .03, wood(900 + 40 * i, .35, 1.6)) for i in range(7)))
    return room(mix((0, ratchet), (0, glide(300, 520, .24, 1, lambda t: bump(t, .24, .6)) * .3), (.23, wood(420, .9))), .08)


def upgrade_part_snap():
    return room(mix((0, wood(480, 1, .9)), (.012, wood(1300, .4)), (.015, bell(12, .35, .3))), .09)


def income_upgrade_impact():
    return room(mix((0, wood(260, .5, .8)), *((t, y) for t, y in coins(61, 6, .22)), (.14, marimba(10, .6)), (.2, marimba(12, .6))))


def reward_x3_coin_impact():
    return room(mix((0, wood(330, .45, .8)), (0, clink(13, .7)), (.03, clink(15, .6))))


def reward_x3_appear():
    return room(mix((0, air(.35, lambda x: 700 + 2400 * x, 1.4, 71, lambda t: bump(t, .35, .75)) * .25), (.26, bubble(300, 760, .10)), *((.30 + .05 * i, bell(s, .45)) for i, s in enumerate((12, 14, 17)))))


# ------------------------------------------------------------------ loops
def grains(seconds, seed, rate, low, high, dry, steady=.5):
    """Small knocks of grass, sand or snow, spread over a loop."""
    rng = np.random.default_rng(seed)
    n = int(seconds * rate)
    at = (np.arange(n) + rng.uniform(-steady, steady, n)) / rate % seconds
    out = []
    for t in at:
        length = rng.uniform(.5, 1.5) * dry
        out.append((t, rng.uniform(.2, 1) ** 2 * band(rng.normal(size=round(length * 6 * RATE)) * fall(times(length * 6), length, .0015), low, high, 1)))
    return circle(seconds, *out)


def spin(seconds, turns, frequency):
    """Hum of the turning top, with the beat of its teeth. Whole cycles, so it closes."""
    t, f = times(seconds), round(frequency * seconds) / seconds
    hum = sum(a * np.sin(2 * np.pi * f * k * t) for k, a in ((1, 1), (2, .45), (3, .18), (4, .07)))
    return hum * waves(seconds, (turns * seconds, .30, 0), (turns * seconds * 2, .12, .2))


def spinning_grass():
    s = 3.0
    return .30 * spin(s, 7, 98) + .55 * noise(s, 900, 5200, 81, -4) * waves(s, (21, .45, 0), (42, .2, .3), (2, .12, .1)) + .5 * grains(s, 82, 38, 1400, 6000, .010)


def spinning_sand():
    s = 3.0
    return .35 * spin(s, 7, 87) + .60 * noise(s, 350, 2600, 83, -5) * waves(s, (21, .30, 0), (3, .15, .4)) + .6 * grains(s, 84, 70, 900, 4200, .005)


def spinning_asphalt():
    s = 3.0
    return .8 * spin(s, 8, 131) + .22 * noise(s, 500, 2600, 85, -6) * waves(s, (24, .4, 0), (48, .2, .1)) + .10 * grains(s, 86, 16, 600, 2400, .006)


def snow():
    s = 3.0
    return .25 * spin(s, 7, 82) + .55 * noise(s, 220, 1500, 87, -4) * waves(s, (21, .28, 0), (2, .12, 0)) + .9 * grains(s, 88, 30, 500, 2600, .014)


def grass_cutting():
    """The blades at work: a toy mower's purr and chopped stalks."""
    s = 3.0
    return .6 * spin(s, 14, 110) + .5 * noise(s, 1100, 6000, 89, -4) * waves(s, (42, .6, 0), (84, .25, .2)) + .7 * grains(s, 90, 42, 1800, 7000, .006, .15)


def booster():
    s = 2.0
    return .5 * spin(s, 15, 74) + .9 * noise(s, 160, 3200, 91, -4.5) * waves(s, (30, .14, 0), (3, .10, .2))


def launch_pull_stretch():
    """Rubber under tension: soft creaks in groups over a low note."""
    s, rng = 2.0, np.random.default_rng(92)
    creaks = []
    for i in range(50):
        f, level = 330 + 90 * np.sin(2 * np.pi * i / 50) + rng.uniform(-15, 15), .35 + .3 * np.sin(2 * np.pi * 4 * i / 50) + rng.uniform(-.1, .1)
        creaks.append((i * .04 + rng.uniform(0, .008), struck(f, ((1, 1, .022), (2.1, .5, .014), (3.4, .2, .008)), soft=.003) * level))
    return room(circle(s, *creaks) + .10 * spin(s, 3, 165), .06, loop=True)


def level_end_money():
    s = 1.2
    return room(circle(s, *((i * .075, clink((12, 14, 13, 15)[i % 4], .5 if i % 4 else .7)) for i in range(16))), .08, loop=True)


def wind(seconds, low, high, seed, *cycles):
    """Wind in three bands that swell on their own."""
    edges = np.geomspace(low, high, 4)
    rng = np.random.default_rng(seed)
    return sum(noise(seconds, a, b, seed + i, -3) * (.8 ** i) * waves(seconds, *((n, d, rng.uniform()) for n, d in cycles)) for i, (a, b) in enumerate(zip(edges, edges[1:])))


def idle_wind():
    return wind(12.0, 140, 1400, 101, (1, .30), (2, .22), (3, .12), (5, .08))


def winter_wind():
    whistle = noise(16.0, 620, 820, 115, 0) * np.maximum(0, waves(16.0, (2, .6, .1), (3, .5, .6)) - .7)
    return wind(16.0, 110, 1900, 111, (1, .32), (2, .25), (3, .15), (7, .06)) + .18 * whistle


def bird(kind, level):
    """A few short calls, soft and far away."""
    calls = {'trill': [(i * .07, 3100 + 120 * (i % 2), 3500, .05) for i in range(6)],
             'two': [(0, 3600, 3000, .16), (.24, 2700, 2650, .20)],
             'up': [(0, 2300, 2900, .12), (.17, 2500, 3300, .12), (.34, 2500, 3600, .14)],
             'cuckoo': [(0, 700, 690, .20), (.34, 560, 552, .28)]}[kind]
    return room(mix(*((t, glide(a, b, d, 1, lambda q, d=d: bump(q, d, .3)) * level) for t, a, b, d in calls)), .5, .35)


def forest_ambient():
    s = 16.0
    leaves = noise(s, 900, 4200, 122, -4) * waves(s, (1, .35, .2), (2, .25, .7), (5, .12, .1))
    birds = [(1.1, 'trill', .5), (3.9, 'two', .45), (6.2, 'cuckoo', .4), (8.6, 'up', .5), (10.3, 'trill', .28), (12.4, 'two', .5), (14.3, 'cuckoo', .25)]
    return wind(s, 150, 1100, 121, (1, .28), (2, .2), (3, .1)) + .28 * leaves + circle(s, *((t, bird(k, v * 1.3)) for t, k, v in birds))


# File, how loud, and whether it repeats. The numbers are the presets that play it.
SOUNDS = {
    'Clip_Button': (button, CLICK),                               # 0, 19
    'Clip_BackButton': (back_button, CLICK),                      # 1, 18
    'Clip_Achieved': (achieved, REWARD),                          # 2
    'Clip_CardFlip': (card_flip, CLICK),                          # 3
    'Clip_Countdown': (countdown, EFFECT),                        # 4
    'Clip_Locked': (locked, CLICK),                               # 5
    'Clip_PowerUp': (power_up, EFFECT),                           # 6
    'Clip_Counter': (counter, CLICK),                             # 7
    'Clip_Spray': (spray, CLICK),                                 # 8
    'Clip_Success': (success, REWARD),                            # 9
    'Clip_SwitchSound': (switch, CLICK),                          # 10
    'Clip_TabClick': (tab_click, CLICK),                          # 11, 17
    'Clip_Tick': (tick, CLICK - 2),                               # 12
    'Clip_Tuning': (tuning, CLICK),                               # 13
    'Clip_Tutorial': (tutorial, EFFECT),                          # 14
    'Clip_Upgrade': (upgrade, EFFECT),                            # 15, 20
    'Clip_LaunchPullStretch': (launch_pull_stretch, LOOP, True),  # 100
    'Clip_LaunchThrow': (launch_throw, EFFECT),                   # 101
    'Clip_DeathCrash': (death_crash, EFFECT),                     # 102
    'Clip_Collect': (collect, EFFECT - 2),                        # 103
    'Clip_LevelEndMoney': (level_end_money, LOOP, True),          # 104
    'Clip_VisualUpgradeMilestone': (visual_upgrade_milestone, REWARD),  # 105
    'Clip_ChestOpen': (chest_open, REWARD),                       # 106
    'Clip_Stopped': (stopped, EFFECT),                            # 107
    'Clip_IdleWind': (idle_wind, NATURE, True),                   # 108
    'Clip_ForestAmbient': (forest_ambient, NATURE, True),         # 109
    'Clip_SpinningGrass': (spinning_grass, LOOP, True),           # 110
    'Clip_SpinningSand': (spinning_sand, LOOP, True),             # 111
    'Clip_SpinningAsphalt': (spinning_asphalt, LOOP, True),       # 112
    'Clip_UpgradePartSnap': (upgrade_part_snap, EFFECT),          # 113
    'Clip_Booster': (booster, LOOP, True),                        # 114
    'Clip_CrateBreak': (crate_break, EFFECT),                     # 115
    'Clip_FinishCoinBlast': (finish_coin_blast, REWARD),          # 116
    'Clip_RampJump': (ramp_jump, EFFECT),                         # 117
    'Clip_BloomIntro': (bloom_intro, EFFECT),                     # 118
    'Clip_BloomPartChange': (bloom_part_change, EFFECT),          # 119
    'Clip_LauncherMount': (launcher_mount, EFFECT),               # 120
    'Clip_FallImpact': (fall_impact, EFFECT),                     # 121
    'Clip_RewardX3CoinImpact': (reward_x3_coin_impact, EFFECT),   # 122
    'Clip_RewardX3Appear': (reward_x3_appear, REWARD),            # 123
    'Clip_IncomeUpgradeImpact': (income_upgrade_impact, EFFECT),  # 124
    'Clip_Spinning_GrassCutting': (grass_cutting, LOOP, True),    # 125
    'Clip_Snow': (snow, LOOP, True),                              # 126, 127
    'Clip_WinterWind': (winter_wind, NATURE, True),               # 128
}


def write(path, y, loop):
    # Coding noise differs at both ends of a file: in a loop it must stay too small to tick.
    wav = path + '.wav'
    wavfile.write(wav, synth.RATE, np.round(y * 32767).astype(np.int16))
    subprocess.run(['oggenc', '--quiet', '--quality', '6' if loop else '2', '--serial', '1', '-o', path + '.ogg', wav], check=True)
    os.remove(wav)


def main(out, *only):
    os.makedirs(out, exist_ok=True)
    for name, (make, target, *loop) in SOUNDS.items():
        if not only or any(o in name for o in only):
            write(os.path.join(out, name), finish(make(), target, bool(loop)), bool(loop))


if __name__ == '__main__':
    main(*sys.argv[1:])
