/*
 * Gives read access by index to the caller's array, which is kept uncopied.
 */
namespace Ironvale.Profile;

/// <summary>The definitions of all achievements.</summary>
public sealed class AchievementsDefinitionList(params GameAchievementBase[] m_Achievemnts)
{
    public int Count => m_Achievemnts.Length;

    /// <summary>
    /// Throws if the index is outside 0 to Count - 1.
    /// </summary>
    public GameAchievementBase this[int index] => m_Achievemnts[index];
}
