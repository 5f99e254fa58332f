namespace SpinnerChest;

/// <summary>The place apart from the course where chests are opened. While it is open it has the view.</summary>
public interface IChestArea
{
    bool IsOpen { get; }

    /// <summary>Shows the free chest if it is ready, for as long as nobody takes it.</summary>
    void Open();

    /// <summary>Shows a chest that is still shut, whatever it is for, also when the area is open already.</summary>
    void OpenForced();

    /// <summary>Back to the launcher.</summary>
    void Close();

    /// <summary><see cref="Close"/>, or else <see cref="Open"/>.</summary>
    void Toggle();
}
