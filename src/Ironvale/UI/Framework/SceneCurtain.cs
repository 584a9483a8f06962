/*
 * Makes the curtain opaque at once while IsWanted holds, and fades it out over several frames
 * afterwards.
 */
using Ironvale.Engine.UI;
using Ironvale.Online;

namespace Ironvale.UI.Framework;

/// <summary>Covers the battlefield that a player has left, until the menus' scene is loaded.</summary>
public sealed class SceneCurtain : Component
{
    private const float k_fadeSeconds = 0.35f;

    public UiGroup m_Curtain { get; set; } = null!;

    private static bool IsWanted =>
        WindowsManager.Instance is { inGameScene: false }
        && Scenes.TimeSinceLoad > 0
        && Scenes.ActiveName != LobbyManager.lobbyScene
        && Match.GameManager.Instance is not null;

    protected override void OnLateFrame()
    {
        // The step is the frame's share of the fade: a frame of 0.035 seconds takes 0.1 off the
        // alpha, so ten such frames clear it.
        m_Curtain.Alpha = IsWanted ? 1 : Numbers.MoveTowards(m_Curtain.Alpha, 0, Clock.FrameTime / k_fadeSeconds);
        m_Curtain.Object.Active = m_Curtain.Alpha > 0;
    }
}
