using Ironvale.Engine.Services;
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

    /// <summary>The games service asks who plays first. Where there is none, the player is told.</summary>
    public void OnClickQuickGame()
    {
        if (GamesService.Rooms is null || SocialManager.Instance is not { authenticated: false } account)
            GPlayMultiplayer.CreateQuickGame();
        else
            account.SignIn(static isKnown =>
            {
                if (isKnown)
                    GPlayMultiplayer.CreateQuickGame();
            });
    }

    protected override void OnEnabled() => Object.Get<UISelectOnInput>()?.selectedObject = bb_ClickQuickGame.Object;
}
