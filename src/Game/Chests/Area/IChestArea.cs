namespace SpinnerChest;

/// <summary>The place apart from the course where chests are opened. While it is open it has the view.</summary>
public interface IChestArea
{
    bool IsOpen { get; }

    /// <summary>Only while the free chest waits there.</summary>
    void Open();

    /// <summary>For a chest that the player has won elsewhere.</summary>
    void OpenForced();

    /// <summary>Back to the launcher.</summary>
    void Close();
}
