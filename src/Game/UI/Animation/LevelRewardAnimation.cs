using Engine.Motion;
using Engine.UI;

namespace Game.UI;

/// <summary>Lets nobody move an element any more once it is switched off, such as a reward whose screen is left early.</summary>
public sealed class LevelRewardAnimation : UiComponent
{
    protected override void OnDisabled() => World.Get<Tweens>().Kill(Transform);
}
