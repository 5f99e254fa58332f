using Engine.Platform;
using Environment.Collectables;
using Game.Tests.Audio;
using QL.Sound;

namespace Game.Tests.World;

public sealed class CollectSoundTests : IDisposable
{
    private readonly PlayedSounds sounds = new();
    private readonly CollectSound collect = new();

    public CollectSoundTests()
    {
        StaticState.Reset();
        SoundService.Player = sounds;
    }

    public void Dispose() => SoundService.Player = null;

    [Fact]
    public void A_row_of_coins_climbs_a_long_one_stays_within_two_octaves_and_the_next_begins_anew()
    {
        for (var i = 0; i < 100; i++)
            collect.Play(isDiamond: false, i * 0.12);

        var pitches = sounds.Played.Select(sound => sound.Pitch).ToList();
        Assert.Equal(1, pitches[0]);
        Assert.Equal(pitches[..8].Order(), pitches[..8]);
        Assert.All(pitches, pitch => Assert.InRange(pitch, 1, 4));
        Assert.True(sounds.Played[^1].Volume < sounds.Played[0].Volume);

        collect.Play(isDiamond: false, 20);
        Assert.Equal(sounds.Played[0], sounds.Played[^1]);
    }
}
