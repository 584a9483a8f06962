using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>Starts every kind of game for this device's player, and brings the player back to the menus.</summary>
public sealed partial class LobbyManager : PersistentSingleton<LobbyManager>
{
    /// <summary>The scene with the menus.</summary>
    public const string lobbyScene = "LobbyScene";

    // The menu to return to when the game ends.
    private UiRect? m_StartScreen;

    protected override void OnFirstFrame()
    {
        Scenes.Changed += OnSceneLoaded;
        TimeEventManager.addListener(GameConsts.k_EVENT_START_GAME, OnStartGame);
        TimeEventManager.addListener(GameConsts.k_EVENT_GAME_END, eventGameEnd);
        TimeEventManager.addListener(GameConsts.k_EVENT_GAME_PRE_ROUND_END, eventGameRoundEnd);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Scenes.Changed -= OnSceneLoaded;
    }
}
