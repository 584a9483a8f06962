using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Widgets;

namespace Ironvale.UI.Hud;

/// <summary>
/// Shows below the results of a match what the player has gained, the progress to the next rank, and the time until the match
/// is left. The results of a battle against bots stay until the player leaves them.
/// </summary>
public sealed class UIMatchGains : Component
{
    private const float k_countSeconds = 1.6f;

    private float m_left;
    private float m_from;
    private float m_to;
    private double m_since;
    private int m_coins;

    /// <summary>
    /// The player's own kills and losses after a team battle, because the table of results lists only the teams.
    /// </summary>
    public Label m_OwnPart { get; set; } = null!;

    public Label m_Score { get; set; } = null!;

    public Label m_Coins { get; set; } = null!;

    /// <summary>The badge of the player's rank. <see cref="m_NextRank"/> is that of the following rank.</summary>
    public Image m_Rank { get; set; } = null!;

    public Image m_NextRank { get; set; } = null!;

    /// <summary>The progress between the two ranks in percent.</summary>
    public Slider m_Way { get; set; } = null!;

    /// <summary>The points that the player needs for the next rank.</summary>
    public Label m_ToNextRank { get; set; } = null!;

    public Label m_Next { get; set; } = null!;

    /// <summary>The buttons for what the player can do next.</summary>
    public UIAfterBattle m_Ways { get; set; } = null!;

    /// <param name="score">The score that the player has earned in the match.</param>
    /// <param name="coins">The coins that the player has earned in the match.</param>
    /// <param name="seconds">The seconds until the match is left.</param>
    public void Show(uint score, int coins, float seconds)
    {
        Object.Active = true;
        m_Ways.Object.Active = LobbyManager.Instance is { IsMainMenusBattle: true };
        m_OwnPart.Object.Active = GameManager.Instance?.rulesProcessor is TeamDeathmatch && GameManager.OwnTank is not null;
        if (GameManager.OwnTank is { Tally: var (kills, losses) })
            m_OwnPart.Phrase = Phrase.Of("Match.OwnPart", kills, losses);
        // Whoever finds buttons here leaves by one of them.
        m_Next.Object.Active = !m_Ways.Object.Active;
        m_left = seconds;
        ShowTimeLeft();
        Count(m_Score, 0, score);
        Count(m_Coins, 0, coins);
        m_coins = coins;
        ShowWay(score);
        m_since = Clock.GameTime;
    }

    /// <summary>
    /// Shows the way to the next rank. A rank that the player has just reached is only celebrated in the menu, so this way ends
    /// there, and not at the rank after it.
    /// </summary>
    private void ShowWay(uint gained)
    {
        var points = PlayerDataManager.Instance?.Score ?? 0;
        var before = points - Math.Min(gained, points);
        var reached = ScoreManager.CalcLevel(points);
        var level = Math.Min(reached, PlayerDataManager.Instance?.Level ?? reached);
        var isPromoted = reached > level;
        m_Rank.Texture = UpgradeLibrary.patents.ElementAtOrDefault(level - 1);
        m_NextRank.Texture = UpgradeLibrary.patents.ElementAtOrDefault(isPromoted ? reached - 1 : level);
        m_NextRank.Object.Active = m_NextRank.Texture is not null;
        ScoreManager.ToNextLevel(points, out _, out var missing, out _);
        m_ToNextRank.Object.Active = m_NextRank.Object.Active;
        m_ToNextRank.Phrase = isPromoted
            ? Phrase.Of("LevelUp.tx_Title", Strings.GetPatent(reached))
            : Phrase.Of("Match.ToNextRank", missing, Strings.GetPatent(level + 1));
        m_from = ScoreManager.CalcLevel(before) == level ? ShareOf(before) : 0;
        m_to = isPromoted ? 100 : ShareOf(points);
    }

    /// <summary>Updates the coins when more arrive while the panel is shown.</summary>
    public void ShowCoins(int coins)
    {
        if (coins != m_coins)
            Count(m_Coins, m_coins, coins);
        m_coins = coins;
    }

    protected override void OnFrame()
    {
        m_Way.Value = float.Lerp(m_from, m_to, Math.Clamp((float)(Clock.GameTime - m_since) / k_countSeconds, 0, 1));
        var before = MathF.Ceiling(m_left);
        m_left = MathF.Max(0, m_left - Clock.FrameTime);
        if (before != MathF.Ceiling(m_left))
            ShowTimeLeft();
    }

    private void ShowTimeLeft() => m_Next.Phrase = Phrase.Of("Match.Continues", MathF.Ceiling(m_left));

    private static float ShareOf(uint points)
    {
        ScoreManager.ToNextLevel(points, out var remaining, out _, out _);
        return 100 - remaining;
    }

    private static void Count(Label label, float from, float to) =>
        (label.Object.Get<NumberDisplay>() ?? label.Object.Add<NumberDisplay>())
            .SetTargetValue(from, to, "+{0:n0}", k_countSeconds);
}
