namespace Ironvale.Profile;

/// <summary>All achievements that there are.</summary>
public sealed class AchievementsDefinitionList(params GameAchievementBase[] m_Achievemnts)
{
    public int Count => m_Achievemnts.Length;

    public GameAchievementBase this[int index] => m_Achievemnts[index];
}
