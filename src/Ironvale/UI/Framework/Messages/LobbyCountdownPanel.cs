using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>The box that players see while a match is being started. It shows how many seconds this has taken so far.</summary>
public sealed class LobbyCountdownPanel : Component
{
    public Label UIText { get; set; } = null!;

    public Label UITime { get; set; } = null!;

    /// <summary>Whether the player closed the box by going back. Then the panel below is closed too.</summary>
    public bool pressBack { get; set; }

    protected override void OnDisabled()
    {
        if (!pressBack)
            return;
        pressBack = false;
        WindowsManager.Instance!.GoBackWindow();
    }
}
