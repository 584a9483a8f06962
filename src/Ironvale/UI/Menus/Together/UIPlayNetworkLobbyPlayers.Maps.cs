using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.MasterServer.Core;
using Ironvale.Match;
using Ironvale.UI.Widgets;

namespace Ironvale.UI.Menus;

// The map of the lobby, which each player in it can change for all.
public sealed partial class UIPlayNetworkLobbyPlayers
{
    private List<SceneItemDetail> m_SceneList = [];

    private bool m_hasMaps;

    // Whether the carousel of maps is just turning to the choice of another player.
    private bool m_HandleRemoteUiChangeScene;

    // The player's last choice until the master server has answered it. Messages about the map that arrive earlier are outdated
    // and are ignored.
    private object? m_openChoice;

    public SceneGlideScrollView m_HSSnapScenes { get; set; } = null!;

    /// <summary>
    /// An area over the maps that can have the focus. The confirm button then turns to the next map, because remote controls have
    /// no shoulder buttons.
    /// </summary>
    public Widget m_map { get; set; } = null!;

    /// <summary>The group with the arrows that turn to another map.</summary>
    public UiGroup m_scenes { get; set; } = null!;

    public Label m_mode { get; set; } = null!;

    /// <summary>The map that is chosen now. A fixed name that nothing uses.</summary>
    public SceneItemDetail currentSceneSelect => m_HSSnapScenes.GetCurrentCellData();

    public void CmdChangeScene(string scene)
    {
        var choice = m_openChoice = new object();
        Lobby?.SetLobbyProperty(SvmDictKeys.SceneName, scene, (_, _) =>
        {
            if (m_openChoice != choice)
                return;
            m_openChoice = null;
            FollowLobby();
        });
    }

    /// <summary>Shows the lobby's map. Called after the carousel is created.</summary>
    private void ShowMap()
    {
        if (!m_hasMaps)
        {
            m_hasMaps = true;
            m_HSSnapScenes.Init(m_SceneList, refresh: true);
        }
        m_mode.Phrase = GameSettings.Instance?.mode is { Id.Length: > 0 } mode ? Phrase.Of(mode.NameTag) : "";
        // After a match the settings contain its map, which may differ from the lobby's.
        var scene = Lobby?.GetLobbyProperty(SvmDictKeys.SceneName) ?? GameSettings.Instance?.map?.sceneName ?? "";
        if (m_SceneList.Count > 0)
            Agree(scene, animated: false);
    }

    private void EnableMaps(bool isAllowed)
    {
        m_scenes.Interactable = isAllowed;
        m_scenes.Alpha = isAllowed ? 1 : 0;
        m_HSSnapScenes.scrollerController.Interactable = isAllowed;
    }

    private void OnSelectionPageChangedEvent(int page)
    {
        var settings = GameSettings.Instance;
        if (page >= m_SceneList.Count || settings is null || m_SceneList[page].sceneName == settings.map?.sceneName)
            return;
        var scene = m_SceneList[page].sceneName;
        settings.SetupMultiPlayer(scene, settings.currentMatchGame);
        if (!m_HandleRemoteUiChangeScene)
            CmdChangeScene(scene);
    }

    private void OnLobbyPropertyChanged(string key, string value)
    {
        if (key == SvmDictKeys.SceneName)
            FollowLobby();
    }

    private void FollowLobby()
    {
        if (m_openChoice is null && m_SceneList.Count > 0 && Lobby?.GetLobbyProperty(SvmDictKeys.SceneName) is { } scene)
            Agree(scene, animated: true);
    }

    private void Agree(string value, bool animated)
    {
        if (GameSettings.Instance is not { } settings)
            return;
        // A version of the game that doesn't have this map shows the first one.
        var scene = (m_SceneList.Find(map => map.sceneName == value) ?? m_SceneList[0]).sceneName;
        if (settings.map?.sceneName != scene)
            settings.SetupMultiPlayer(scene, settings.currentMatchGame);
        if (m_hasMaps)
            Follow(scene, animated);
    }

    /// <summary>Turns the carousel to a map that was chosen elsewhere.</summary>
    private void Follow(string scene, bool animated)
    {
        var index = Math.Max(0, m_SceneList.FindIndex(map => map.sceneName == scene));
        if (index == m_HSSnapScenes.CurrentPage)
            return;
        m_HandleRemoteUiChangeScene = true;
        try
        {
            if (animated)
                m_HSSnapScenes.GoToScreen(index);
            else
                m_HSSnapScenes.JumpTo(index);
        }
        finally
        {
            m_HandleRemoteUiChangeScene = false;
        }
    }

    private void ReadMapInput(InputDevice device)
    {
        if (!m_scenes.Interactable)
            return;
        if (device[PadControl.RightBumper].Steps
            || (Focus.Current == m_map.Object && UiInput.Actions.Submit is { WasPressed: true }))
            m_HSSnapScenes.NextScreen();
        else if (device[PadControl.LeftBumper].Steps)
            m_HSSnapScenes.PreviousScreen();
    }
}
