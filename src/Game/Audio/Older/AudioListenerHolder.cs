using Engine.Audio;

namespace QL.Sound;

/// <summary>Tells everybody who asks <see cref="GameEvents.AudioListenerProvider"/> where the player listens.</summary>
public sealed class AudioListenerHolder : Component
{
    public AudioListener? AudioListener { get; set; }

    protected override void OnEnabled() => GameEvents.AudioListenerProvider += Find;

    protected override void OnDisabled() => GameEvents.AudioListenerProvider -= Find;

    private AudioListener? Find() => AudioListener;
}
