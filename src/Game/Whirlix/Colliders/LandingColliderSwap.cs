namespace Kestrun.Whirlix;

/// <summary>Decides when the whirlix wears its landing colliders: from shortly after take-off until it has settled on the ground.</summary>
public sealed class LandingColliderSwap : RunPart
{
    private float airborneSeconds;
    private float landedSeconds;

    public bool IsActive { get; private set; }

    /// <summary>Returns whether the colliders have to change.</summary>
    public bool Update(bool isOnGround, float delta, WhirlixHandlingSO handling)
    {
        var wasActive = IsActive;
        if (IsActive)
        {
            // A small bounce on landing doesn't start the time again.
            if (isOnGround || landedSeconds > 0)
                landedSeconds += delta;

            IsActive = landedSeconds < handling.LandingColliderHoldSeconds;
        }
        else
        {
            landedSeconds = 0;
            airborneSeconds = isOnGround ? 0 : airborneSeconds + delta;
            IsActive = airborneSeconds >= handling.MinAirborneSecondsBeforeLandingSwap && handling.EnableLandingColliderSwap;
        }

        if (wasActive && !IsActive)
            Reset();

        return wasActive != IsActive;
    }

    public override void Reset()
    {
        IsActive = false;
        airborneSeconds = landedSeconds = 0;
    }
}
