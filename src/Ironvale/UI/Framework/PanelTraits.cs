namespace Ironvale.UI.Framework;

/// <summary>What the manager of the screens does differently while a panel is the current one.</summary>
[Flags]
public enum PanelTraits
{
    None = 0,

    /// <summary>
    /// Lies over the panel below like a message: background and top bar stay as they are, and the background's buttons are off.
    /// </summary>
    IsMessage = 1,

    HidesBackground = 2,
    HidesTopBar = 4,

    /// <summary>While it is shown, nothing leads back.</summary>
    BlocksBack = 8,

    /// <summary>During a match, the way back leads to the pause panel.</summary>
    BackPauses = 16,

    /// <summary>
    /// Lies over the panel below and comes first: the top bar's buttons are off, as they are under messages. Whoever left by
    /// them would take the panel below along.
    /// </summary>
    RestsTopBar = 32,
}
