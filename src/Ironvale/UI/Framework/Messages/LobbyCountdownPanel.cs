using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>Counts down to a match that is about to start.</summary>
public sealed class LobbyCountdownPanel : Component
{
    public Label UIText { get; set; } = null!;

    public Label UITime { get; set; } = null!;

    /// <summary>Whether the player closed it by going back, which leads out of the panel below too.</summary>
    [NotAuthored] public bool pressBack { get; set; }

    protected override void OnDisabled()
    {
        if (!pressBack)
            return;
        pressBack = false;
        WindowsManager.Instance!.GoBackWindow();
    }
}
