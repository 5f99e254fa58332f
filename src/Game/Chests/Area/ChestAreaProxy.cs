namespace SpinnerChest.Idle;

/// <summary>For services and screens: the chest area of whichever world stands. Without one nothing happens.</summary>
public sealed class ChestAreaProxy : IChestArea
{
    public bool IsOpen => Current?.IsOpen ?? false;

    internal IChestArea? Current { get; set; }

    public void Open() => Current?.Open();

    public void OpenForced() => Current?.OpenForced();

    public void Close() => Current?.Close();

    public void Toggle() => Current?.Toggle();
}
