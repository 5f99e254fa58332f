namespace SpinnerChest;

/// <summary>The place apart from the course where chests are opened. While it is open it has the view.</summary>
public interface IChestArea
{
    bool IsOpen { get; }

    /// <summary>Shows a chest that is still shut, also when the area is open already.</summary>
    void Open();

    /// <summary>Back to the launcher.</summary>
    void Close();
}
