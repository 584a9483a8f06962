using Ironvale.Engine.Audio;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Hud;

/// <summary>
/// Shows two rows of the leaderboard: the leader and this device's player, or the two best teams. The rows change places when
/// their order changes.
/// </summary>
public sealed partial class HUDPanel
{
    /// <summary>The name of the part of a row that lights up when the row changes.</summary>
    public const string k_light = "Light";

    private const float k_rowSpeed = 40;
    private const float k_rowDelay = 2;

    // The rows by the id of the tank. Teams have no id and are found by their names.
    private readonly Dictionary<(uint, string), InGameNotificationLink> m_ScoreList = [];
    private readonly List<LeaderboardElement> m_shownRows = [];
    private readonly List<InGameNotificationLink> m_newRows = [];
    private LeaderboardElement[] m_lastLeaderBoard = [];

    /// <summary>
    /// The panel with the rows. Its first child is a column of invisible objects; each row moves to the position of one of them.
    /// </summary>
    public UiRect m_PanelScore { get; set; } = null!;

    public Template m_notificationPrefab { get; set; } = null!;

    /// <summary>The sound when another player has drawn level with this device's player, who was in the lead.</summary>
    public AudioClip? m_SoundOnScoreDown { get; set; }

    /// <summary>The sound when one of two equal leaders takes the lead.</summary>
    public AudioClip? m_SoundOnScoreUP { get; set; }

    /// <summary>Shows the leaderboard that the server has sent.</summary>
    /// <param name="rows">The rows, sorted by place.</param>
    /// <param name="matchOver">Whether the match is over, so that the leaderboard is hidden.</param>
    public void UpdateLeaderBoard(LeaderboardElement[] rows, bool matchOver)
    {
        m_PanelScore.Object.Active = !matchOver && rows.Length > 0;
        if (matchOver)
        {
            // Messages about earlier events aren't needed any more.
            if (!m_isDecided)
                WindowsManager.Instance?.ClearToasts();
            m_isDecided = true;
            return;
        }
        PlaySounds(rows);
        m_lastLeaderBoard = [.. rows];
        FilterLeaderBoard(rows);
        for (var i = 0; i < m_shownRows.Count; i++)
            ShowRow(m_shownRows[i], i);
        var places = m_PanelScore.Object.Children[0].Children;
        for (var i = 0; i < places.Count; i++)
            places[i].Active = i < m_shownRows.Count;
        if (m_newRows.Count == 0)
            return;
        // Without a rebuilt layout, new rows would appear at the beginning of the column for a moment.
        Layout.Rebuild(m_PanelScore);
        m_newRows.ForEach(static row => row.PlaceAtGoal());
        m_newRows.Clear();
    }

    private void ClearLeaderBoard()
    {
        foreach (var row in m_ScoreList.Values)
            row.Object.Destroy();
        m_ScoreList.Clear();
        m_lastLeaderBoard = [];
        // Other parts of the display keep out of the area of an active panel, even if it is empty.
        m_PanelScore.Object.Active = false;
    }

    // Selects the leader and this device's player. If that player leads, or in a match of teams, selects the first two rows.
    private void FilterLeaderBoard(LeaderboardElement[] rows)
    {
        m_shownRows.Clear();
        if (rows.Length > 0)
            m_shownRows.Add(rows[0]);
        var second = rows.Length < 2 ? -1
            : IsTeam(rows[0]) || BoardIsLocalPlayer(rows[0]) ? 1
            : Array.FindIndex(rows, 1, BoardIsLocalPlayer);
        if (second > 0)
            m_shownRows.Add(rows[second]);
    }

    private void ShowRow(LeaderboardElement row, int index)
    {
        if (row.sufix.Length == 0)
        {
            AnalyticsManager.AnalyticsLog("UpdateLeaderBoard", $"sufix null i = {index} => {row}");
            return;
        }
        if (IsTeam(row) && GameManager.FindSideAsSeen(row.Color) is { } side)
            row = row with { Description = side.TeamName, Color = side.TeamColor };
        var text = Strings.FormatWithCulture(
            "{3}º {0} - {1:0;(-0)} {2}", Strings.NameOf(row.Description), row.Score, Strings.GetValue(row.sufix, row.Score),
            row.position);
        var key = (row.NetId, IsTeam(row) ? row.Description : "");
        if (!m_ScoreList.TryGetValue(key, out var link))
        {
            m_ScoreList[key] = link = CreateInGameNotification();
            m_newRows.Add(link);
            link.DelayAnimation = k_rowDelay;
            link.SetNotificationText(text, row.Color.ForText());
        }
        else if (link.GetNotificationText() != text)
        {
            link.SetNotificationText(text, row.Color.ForText());
            Flash(link.notification!.Object.Find(k_light)!.Require<Panel>());
        }
        link.Object.SiblingIndex = index;
    }

    private InGameNotificationLink CreateInGameNotification()
    {
        var place = new SceneObject("notification", m_PanelScore.Object.Children[0]);
        place.Add<UiRect>().Height = m_notificationPrefab.Original.Require<UiRect>().Height;
        var link = place.Add(new InGameNotificationLink { moveTowardsFactor = k_rowSpeed });
        link.Link(m_notificationPrefab.Make(m_PanelScore.Object).Require<InGameNotification>());
        return link;
    }

    private void Flash(Panel light) => Animate(light, static (tween, light) => tween
        .To(() => light.Color.A, alpha => light.Color = light.Color.WithAlpha(alpha), 1, 1)
        .To(() => light.Color.A, alpha => light.Color = light.Color.WithAlpha(alpha), k_blinkAlpha, 1));

    private void PlaySounds(LeaderboardElement[] rows)
    {
        if (rows.Length < 2 || m_lastLeaderBoard.Length < 2)
            return;
        var first = m_lastLeaderBoard[0];
        var second = m_lastLeaderBoard[1];
        if (first.Score == second.Score && rows[0].Score > rows[1].Score)
            AudioManager.PlaySoundUI(m_SoundOnScoreUP);
        else if (first.Score > second.Score && rows[0].Score == rows[1].Score && BoardIsLocalPlayer(first))
            AudioManager.PlaySoundUI(m_SoundOnScoreDown);
    }

    private static bool IsTeam(LeaderboardElement row) => row.NetId == NetObject.None;

    private static bool BoardIsLocalPlayer(LeaderboardElement row)
    {
        foreach (var tank in GameManager.s_Tanks)
        {
            if (tank.m_PlayerIdentity is { IsLocalPlayer: true } player && player.NetId == row.NetId)
                return true;
        }
        return false;
    }
}
