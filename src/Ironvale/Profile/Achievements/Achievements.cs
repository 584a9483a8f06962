using Ironvale.Content.Catalogue;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.Profile;

/// <summary>
/// Counts a player's progress towards all achievements, in the list of the player's profile. Tells the player when one is half done
/// or reached.
/// </summary>
public sealed partial class Achievements
{
    private const string k_Unlocked = "achievemen.tx_achievementUnlocked";

    private static readonly Lazy<Dictionary<string, GameAchievementBase>> s_Achievemnts = new(LoadDefinitions);

    // The profile's list itself, not a copy.
    private List<GameAchievement> m_UnlockedAchievements = [];

    public Achievements() { }

    /// <summary>Counts in this list from now on.</summary>
    public Achievements(List<GameAchievement> achievements) => Load(achievements);

    public static GameAchievementBase[] GetListAchievements() => [.. s_Achievemnts.Value.Values];

    /// <summary>The achievement's English description, for statistics.</summary>
    public static string GetInternalDescriptionEn(string pId) =>
        s_Achievemnts.Value.GetValueOrDefault(pId)?.DefaultDescription ?? pId;

    /// <summary>The ids of the achievements that are given for something that players do.</summary>
    public static IEnumerable<string> For(Deed deed) =>
        s_Achievemnts.Value.Values.Where(achievement => achievement.Deed == deed).Select(static achievement => achievement.ID);

    /// <summary>What an achievement is given for; null if it doesn't exist or the game can't award it.</summary>
    public static Deed? DeedOf(string pId) => s_Achievemnts.Value.GetValueOrDefault(pId)?.Deed;

    /// <summary>Counts in another profile's list from now on.</summary>
    public void Load(List<GameAchievement> achievements) => m_UnlockedAchievements = achievements;

    /// <summary>All known progress, in a new list.</summary>
    public List<GameAchievement> GetUnlockAchievements() => [.. m_UnlockedAchievements];

    /// <summary>
    /// The player's progress with an achievement. It is created if the player has none yet; null if the achievement doesn't
    /// exist.
    /// </summary>
    public GameAchievement? ReturnUnlokedAchievement(string pId)
    {
        if (m_UnlockedAchievements.Find(one => one.ID == pId) is { } known)
            return known;
        if (!s_Achievemnts.Value.TryGetValue(pId, out var definition))
            return null;
        var mine = new GameAchievement
        {
            ID = pId,
            TotalSteps = definition.TotalSteps,
            DefaultDescription = definition.DefaultDescription,
        };
        m_UnlockedAchievements.Add(mine);
        return mine;
    }

    /// <summary>Adds the progress of another profile. With each achievement, the greater progress counts.</summary>
    public void Merge(List<GameAchievement> achievements)
    {
        foreach (var theirs in achievements.ToArray())
        {
            if (m_UnlockedAchievements.Find(one => one.ID == theirs.ID) is not { } mine || theirs.IsAheadOf(mine))
                ReplaceAchievement(theirs);
        }
    }

    public void ReplaceAchievement(GameAchievement achievement)
    {
        m_UnlockedAchievements.RemoveAll(one => one.ID == achievement.ID);
        m_UnlockedAchievements.Add(achievement.Copy());
    }

    /// <summary>Counts one step towards an achievement. Does nothing once it is reached.</summary>
    public void ReportAchievement(string pId, bool pSilent)
    {
        if (ReturnUnlokedAchievement(pId) is not { } mine)
        {
            Log.Error($"There is no achievement \"{pId}\".");
            return;
        }
        if (mine.IsUnlocked)
            return;
        IncrementAchievement(pId, pSilent, 1, mine.TotalSteps > 1);
    }

    /// <param name="pId">The achievement.</param>
    /// <param name="pSilent">Whether to show the player nothing.</param>
    /// <param name="pSteps">The number of steps made.</param>
    /// <param name="pByStep">Whether the steps are added to the earlier ones, instead of replacing them.</param>
    public void IncrementAchievement(string pId, bool pSilent, int pSteps, bool pByStep)
    {
        if (ReturnUnlokedAchievement(pId) is not { } mine)
            return;
        var before = mine.CurrentSteps;
        if (pByStep)
        {
            pSteps += mine.CurrentSteps;
            AnalyticsManager.AchievementStep(pSteps, pId);
        }
        mine.CurrentSteps = pSteps;
        if (mine.IsUnlocked)
            return;
        mine.IsUnlocked = pSteps >= mine.TotalSteps;
        if (mine.IsUnlocked)
            AnalyticsManager.AchievementUnlocked(pId);
        // A message for every single step would disturb the player.
        var isHalfway = before * 2 < mine.TotalSteps && pSteps * 2 >= mine.TotalSteps;
        if (!pSilent && (mine.IsUnlocked || isHalfway))
            Show(mine);
    }

    private static void Show(GameAchievement mine)
    {
        var text = mine.IsUnlocked
            ? $"{Strings.GetValue(k_Unlocked)}\n{mine.localizedDescriptin}"
            : $"{mine.CurrentSteps}/{mine.TotalSteps} {mine.localizedDescriptin}";
        var picture = s_Achievemnts.Value.GetValueOrDefault(mine.ID)?.texture;
        WindowsManager.Instance?.DisplayMessageAchievement(text, picture, isPartial: !mine.IsUnlocked);
    }

    private static Dictionary<string, GameAchievementBase> LoadDefinitions()
    {
        var list = AchievementEntry.ReadAll();
        return Enumerable.Range(0, list.Count).Select(index => list[index]).ToDictionary(static definition => definition.ID);
    }
}
