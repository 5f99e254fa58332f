namespace UI.Screens.IdleScreen;

/// <summary>Says how what it stands on moves with the player's stamina. It rests whenever it appears.</summary>
public sealed class StaminaAnimatorController : Component
{
    /// <summary>0 is at rest. What other numbers mean is up to whoever moves it.</summary>
    public int Status { get; set; }

    protected override void OnEnabled() => Status = 0;
}
