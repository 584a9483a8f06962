using Ironvale.Engine.Audio;
using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;
using Ironvale.UI.Widgets;

namespace Ironvale.UI.Hud;

/// <summary>
/// Shows the result of a level of the campaign: victory or defeat, the stars, the rewards, and the buttons to go on. The player
/// has got the rewards already, from <see cref="SinglePlayerRulesProcessor.Settle"/>.
/// </summary>
public sealed partial class UILevelEndPanel : Component
{
    private const float k_countSeconds = 2;
    private const float k_rewardHeight = 120;
    private const float k_smallRewardHeight = 84;

    private IReadOnlyList<Objective> m_objectives = [];
    private List<Reward> m_prizes = [];
    private List<Reward> m_RewardList = [];
    private bool m_hasWinner;
    private bool m_canContinue;
    private bool m_showRewardsStage;

    // The coins that arrived after the end of the level and aren't in the player's account yet.
    private int m_lateCoins;

    // The coins that are already in the player's account: those of the round, and those for watching an advertising video after
    // it.
    private int m_bookedCoins;
    private uint m_score;
    private bool m_areRewardsDue;

    /// <summary>The seconds until anything is shown.</summary>
    public float showDalay { get; set; }

    public Label m_txTitle { get; set; } = null!;

    public Label m_txStage { get; set; } = null!;

    /// <summary>The name of the land to which the level belongs.</summary>
    public Label m_Land { get; set; } = null!;

    /// <summary>The reason for a defeat and a piece of advice. After a victory it is only shown at the end of the campaign.</summary>
    public Label m_txMsg { get; set; } = null!;

    public RankProgress m_rank { get; set; } = null!;

    /// <summary>The light that turns behind the stars when the player has just won the last of them.</summary>
    public SceneObject m_TransformSplash { get; set; } = null!;

    public SceneObject m_TransformRootReward { get; set; } = null!;

    /// <summary>A soft light behind the stars of a winner.</summary>
    public SceneObject m_Halo { get; set; } = null!;

    /// <summary>Shows the player's tank behind the panel, and a winner's celebration around it.</summary>
    public VictoryParty m_Party { get; set; } = null!;

    /// <summary>The coins that fly to the number of coins on the panel.</summary>
    public CoinStream m_CoinStream { get; set; } = null!;

    /// <summary>The stars of the additional objectives.</summary>
    public ObjectiveUI[] m_stars { get; set; } = [];

    /// <summary>The large star of the objective that wins the level.</summary>
    public ObjectiveUI m_mainStar { get; set; } = null!;

    /// <summary>The coins that a winner has collected in the battle, in addition to those for the stars.</summary>
    public ObjectiveUI m_Found { get; set; } = null!;

    public UIImageText[] m_rewards { get; set; } = [];

    /// <summary>
    /// The points of the round, which bring the next rank nearer. Hidden after a defeat, and if there is no room.
    /// </summary>
    public UIImageText m_Points { get; set; } = null!;

    /// <summary>The look of a reward. The coins of a winner have <see cref="m_CountedLook"/> instead.</summary>
    public PanelStyle m_RewardLook { get; set; }

    public PanelStyle m_CountedLook { get; set; }

    public AudioClip? m_ClipEfeftWin { get; set; }

    public AudioClip? m_ClipEfeftGameOver { get; set; }

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    /// <summary>The coins that the player has collected in this round, with those of boosters and of the video.</summary>
    private int CollectedCoins => m_bookedCoins + Player.Boost(Player.roundCurrency, 0).Coins;

    private bool IsFirstVictory => m_hasWinner && m_objectives is [{ lockState: LockState.NewlyUnlocked }, ..];

    private static UiGroup? Display => HUDPanel.Instance?.Object.Get<UiGroup>();

    protected override void OnEnabled()
    {
        // The match's display is hidden, so that only the battlefield is visible behind the panel.
        Display?.Alpha = 0;
        (m_bookedCoins, m_score) = Player.LastBooked;
        Load();
        m_rank.LoadLevels(Player.Score - Math.Min(m_score, Player.Score), Player.Score);
        if (IsFirstVictory)
            UISelecteTerritory.s_lastSelect = null;
        StartRoutine(ShowLater());
        playSound();
        StartRoutine(ShowBackButton());
        ShowButtonAd();
        AnalyticsManager.ScreenVisit("Bonus");
    }

    protected override void OnFrame()
    {
        if (Player.roundCurrency != m_lateCoins)
            ShowMoreCoins();
        if (m_BackButton.Interactable && WindowsManager.Instance is { IsBackReleased: true } windows && !windows.AnyModalActive())
            BackButonPress();
    }

    protected override void OnDisabled()
    {
        Display?.Alpha = 1;
        foreach (var star in m_stars)
            Tween.StopAll(star);
        Tween.StopAll(m_TransformSplash);
        m_TransformSplash.LocalRotation = Quaternion.Identity;
    }

    private void Load()
    {
        var rules = GameManager.Instance?.rulesProcessor as SinglePlayerRulesProcessor;
        var map = GameSettings.Instance?.map;
        m_objectives = rules?.objectives ?? [];
        m_hasWinner = rules is { hasWinner: true };
        m_canContinue = rules is { CanContinue: true };
        m_prizes = rules?.Prizes ?? [];
        m_showRewardsStage = rules is { HasCompletedStars: true };
        var stars = CountAllStars(map);
        m_finale = FindFinale(map, stars);
        m_txTitle.Phrase = Phrase.Of(
            m_finale.Length > 0 ? $"LevelEndPlayer.{m_finale}Title"
            : m_hasWinner ? "LevelEndPlayer.won"
            : "LevelEndPlayer.lost",
            stars);
        m_txTitle.Color = m_hasWinner ? Theme.Text : Theme.SoftText;
        var message = m_finale.Length > 0 ? $"LevelEndPlayer.{m_finale}" : m_hasWinner ? null : FindReason(rules);
        m_txMsg.Object.Active = message is not null;
        m_txMsg.Phrase = Phrase.Of(message ?? "", stars);
        m_txStage.Phrase = Phrase.Of("LevelEndPlayer.msg_stage", map?.name ?? "");
        m_Land.Text = map?.land.ToUpper(Strings.cultureInfo) ?? "";
        m_Halo.Active = m_hasWinner;
        m_rank.m_ImgCurrentLevel.Material = m_hasWinner ? null : ObjectiveUI.Grey;
        m_rank.m_ImgNextLevel.Material = m_rank.m_ImgCurrentLevel.Material;
        // A message takes some of the rewards' room.
        m_TransformRootReward.Require<UiRect>().AtLeast(0, message is null ? k_rewardHeight : k_smallRewardHeight);
        ShowStars(rules);
        m_areRewardsDue = false;
        ShowRewards();
    }

    /// <summary>
    /// The key of the text that explains the defeat and what helps. The level's objective has failed, or the player has lost the
    /// last life.
    /// </summary>
    private static string FindReason(SinglePlayerRulesProcessor? rules) => rules switch
    {
        { CanContinue: false, objectives: [Chase or ChaseAndDestroy, ..] } => "LevelEndPlayer.escaped",
        { CanContinue: false, objectives: [Escort, ..] } => "LevelEndPlayer.fallen",
        { Losses.MainCause: { } cause } => $"LevelEndPlayer.by{cause}",
        _ => "LevelEndPlayer.advice",
    };

    private void ShowRewards()
    {
        m_lateCoins = Player.roundCurrency;
        m_RewardList = CollectRewards();
        for (var i = 0; i < m_rewards.Length; i++)
        {
            m_rewards[i].Object.Active = i < m_RewardList.Count;
            if (i >= m_RewardList.Count)
                continue;
            m_rewards[i].image.Texture = DailyRewards.getRewardImage(m_RewardList[i]);
            var isCounted = m_hasWinner && m_RewardList[i].Id == GameConsts.k_GOLD_ID;
            m_rewards[i].Object.Require<Panel>().Style = isCounted ? m_CountedLook : m_RewardLook;
        }
        m_Found.Object.Active = m_hasWinner && CollectedCoins > 0;
        m_Found.ShowCoins(CollectedCoins);
        m_Points.Object.Active = m_hasWinner && m_score > 0 && m_RewardList.Count < m_rewards.Length;
        m_TransformRootReward.Active = m_areRewardsDue && (m_RewardList.Count > 0 || m_Points.Object.Active);
    }

    /// <summary>Updates the rewards when more coins have arrived after they were counted.</summary>
    private void ShowMoreCoins()
    {
        var before = m_RewardList.Find(static reward => reward.Id == GameConsts.k_GOLD_ID)?.count ?? 0;
        ShowRewards();
        for (var i = 0; m_areRewardsDue && i < Math.Min(m_rewards.Length, m_RewardList.Count); i++)
        {
            if (m_RewardList[i].Id == GameConsts.k_GOLD_ID)
                Count(m_rewards[i], before, m_RewardList[i].count);
        }
    }

    private void ShowStars(SinglePlayerRulesProcessor? rules)
    {
        if (m_objectives.Count > 0)
        {
            m_mainStar.Setup(m_objectives[0], useSummary: false, IsMissed(m_objectives[0]), GameSettings.Instance?.map?.goal);
            m_mainStar.ShowCoins(m_objectives[0], rules?.Pays(m_objectives[0]) == true);
        }
        for (var i = 0; i < m_stars.Length; i++)
        {
            m_stars[i].Object.Active = i + 1 < m_objectives.Count;
            if (i + 1 >= m_objectives.Count)
                continue;
            m_stars[i].Setup(m_objectives[i + 1], useSummary: true, IsMissed(m_objectives[i + 1]));
            m_stars[i].ShowCoins(m_objectives[i + 1], rules?.Pays(m_objectives[i + 1]) == true);
        }
    }

    private bool IsMissed(Objective star) => !m_hasWinner || !star.IsMet;

    /// <summary>
    /// Sums up equal rewards, so that the panel shows them as one. Boosters were applied to each reward separately, as they are
    /// when the player receives it.
    /// </summary>
    private List<Reward> CollectRewards()
    {
        List<Reward> found = [.. m_prizes];
        if (CollectedCoins > 0)
            found.Add(new Reward(RewardType.Bonus, GameConsts.k_GOLD_ID, (ushort)Math.Min(CollectedCoins, ushort.MaxValue)));
        var kinds = found.Where(static reward => reward.type != RewardType.None).GroupBy(static reward => reward.Id);
        return [.. kinds.Select(static same => same.First() with
        {
            count = (ushort)Math.Min(same.Sum(static one => one.count), ushort.MaxValue),
        })];
    }

    private IEnumerator<Wait?> ShowLater()
    {
        var content = Object.Children[0];
        content.Active = false;
        if (showDalay > 0)
            yield return Wait.Seconds(showDalay);
        content.Active = true;
        m_Party.Begin(m_hasWinner, isFinale: m_finale.Length > 0);
        m_TransformSplash.Active = m_showRewardsStage;
        if (m_showRewardsStage)
            Tween.Of(m_TransformSplash).TurnBy(m_TransformSplash, new Vector3(0, 0, 360), 8, Ease.Linear).Loop().Play();
        // The stars appear one after the other, the one that wins the level first.
        var stars = m_stars.Prepend(m_mainStar).ToArray();
        for (var i = 0; i < Math.Min(stars.Length, m_objectives.Count); i++)
        {
            if (!m_hasWinner || m_objectives[i].lockState != LockState.NewlyUnlocked)
                continue;
            var star = stars[i];
            star.ClearMaterial();
            AudioManager.PlaySoundUI(m_ClipStar);
            Tween.Of(star).ShakeScale(star.m_LargeImage!.Object, 1, 0.5f).Play();
            yield return Wait.Seconds(0.35);
        }
        yield return Wait.Seconds(0.4);
        m_areRewardsDue = true;
        ShowRewards();
        Count(m_Points, 0, m_score);
        for (var i = 0; i < Math.Min(m_rewards.Length, m_RewardList.Count); i++)
        {
            Count(m_rewards[i], 0, m_RewardList[i].count);
            if (m_hasWinner && m_RewardList[i].Id == GameConsts.k_GOLD_ID)
                m_CoinStream.Fly(m_rewards[i].image.Rect, k_countSeconds);
        }
    }

    private static void Count(UIImageText row, float from, float to) =>
        (row.text.Object.Get<NumberDisplay>() ?? row.text.Object.Add<NumberDisplay>())
            .SetTargetValue(from, to, "+{0:n0}", k_countSeconds);
}
