using Ironvale.Engine.Services;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Online.GamesRooms;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>The other ways to meet people.</summary>
public sealed class UIPlayNetwork : Component
{
    /// <summary>Plays with whoever the games service finds; hidden where there is no such service.</summary>
    public Button bb_ClickQuickGame { get; set; } = null!;

    /// <summary>Has the focus first where there is none.</summary>
    public Button st_SecondSelectedButton { get; set; } = null!;

    public void OnClickQuickGame() => SocialManager.RunSigned(GPlayMultiplayer.CreateQuickGame);

    /// <summary>Lets a button choose what is played.</summary>
    /// <param name="pType">The mode's place in the list of all modes.</param>
    public void SetGameType(int pType) => GameSettings.Instance!.SetModeIndex(pType);

    protected override void OnEnabled()
    {
        var isOffered = GamesService.IsAvailable;
        bb_ClickQuickGame.Object.Active = isOffered;
        Object.Get<UISelectOnInput>()?.selectedObject = (isOffered ? bb_ClickQuickGame : st_SecondSelectedButton).Object;
    }
}
