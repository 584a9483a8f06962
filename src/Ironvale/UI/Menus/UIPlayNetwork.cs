using Ironvale.Engine.UI;
using Ironvale.Online.GamesRooms;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>The other ways to meet people.</summary>
public sealed class UIPlayNetwork : Component
{
    /// <summary>Plays with whoever the games service finds.</summary>
    public Button bb_ClickQuickGame { get; set; } = null!;

    /// <summary>Where there is no games service, the player is told.</summary>
    public void OnClickQuickGame() => SocialManager.RunSigned(GPlayMultiplayer.CreateQuickGame);

    protected override void OnEnabled() => Object.Get<UISelectOnInput>()?.selectedObject = bb_ClickQuickGame.Object;
}
