using System.Text.RegularExpressions;
using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// Shows the leaderboard at the end of a server's message as a table, in which the row of this device's player, or of the
/// player's team, is marked.
/// </summary>
public sealed partial class UIMatchResults : Component
{
    private readonly List<UIMatchResult> m_results = [];

    /// <summary>The place of the upper edge of the table on the screen.</summary>
    public UiRect m_Place { get; set; } = null!;

    /// <summary>The column with the rows.</summary>
    public UiRect m_Rows { get; set; } = null!;

    public Template m_RowPrefab { get; set; } = null!;

    /// <summary>Shows the score and the coins that the player has earned, when the match is over.</summary>
    public UIMatchGains m_Gains { get; set; } = null!;

    /// <summary>Whether this device's player, or the player's team, is in the first row.</summary>
    public bool IsOwnFirst { get; private set; }

    /// <summary>The unit of the scores.</summary>
    public Label m_Unit { get; set; } = null!;

    /// <summary>Shows the leaderboard of a message, if it has one, and returns the rest of the message.</summary>
    public string Take(string message)
    {
        var lines = Row().Matches(message);
        Object.Active = lines.Count > 0;
        m_Gains.Object.Active = false;
        if (lines.Count == 0)
            return message;
        // The unit is taken from a row whose score isn't 1, because that one has the plural.
        m_Unit.Text = (lines.FirstOrDefault(static line => line.Groups["score"].Value != "1") ?? lines[0]).Groups["unit"].Value;
        while (m_results.Count < lines.Count)
            m_results.Add(m_RowPrefab.Make(m_Rows.Object).Require<UIMatchResult>());
        for (var i = 0; i < m_results.Count; i++)
        {
            m_results[i].Object.Active = i < lines.Count;
            if (i < lines.Count)
                Show(m_results[i], i + 1, lines[i].Groups);
        }
        return Row().Replace(message, "").TrimEnd();
    }

    private void Show(UIMatchResult row, int position, GroupCollection line)
    {
        var name = line["name"].Value;
        var colour = line["colour"].Value;
        // If no player has this name, the row is that of a team.
        var isTeam = !GameManager.s_Tanks.Exists(tank => tank.GetName() == name);
        var isOwn = GameManager.s_Tanks.Exists(tank => tank.m_PlayerIdentity is { IsLocalPlayer: true } player
            && (isTeam || tank.GetName() == name) && GameManager.ColourAsSeen(player.m_Color).ToHex()[..6] == colour);
        IsOwnFirst = position == 1 ? isOwn : IsOwnFirst;
        row.Show(position, Strings.NameOf(name), Color.FromRgb(Convert.ToInt32(colour, 16)), line["score"].Value, isOwn);
    }

    [GeneratedRegex(
        "^<size=10><color=#(?<colour>[0-9A-F]{6})>(?<name>.*)</color> : (?<score>-?[0-9]+) (?<unit>.*)</size>\n?",
        RegexOptions.Multiline)]
    private static partial Regex Row();
}
