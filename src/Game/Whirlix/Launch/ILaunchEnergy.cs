namespace Kestrun.Whirlix;

/// <summary>What launches cost. Without it they are free.</summary>
public interface ILaunchEnergy
{
    /// <summary>The player is about to see that the energy is used up.</summary>
    bool IsEnergyScreenPending { get; }

    /// <summary>Pays for one launch, if there is enough.</summary>
    bool TryConsumeLaunch();

    void ShowEnergyScreenIfEmpty();
}
