using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>The countdown to the start of a match.</summary>
public sealed class LobbyCountdownPanel : Component
{
    public Label UIText { get; set; } = null!;

    public Label UITime { get; set; } = null!;

    /// <summary>Whether the player closed the countdown by going back. Then the panel below is closed too.</summary>
    [NotAuthored] public bool pressBack { get; set; }

    protected override void OnDisabled()
    {
        if (!pressBack)
            return;
        pressBack = false;
        WindowsManager.Instance!.GoBackWindow();
    }
}
