using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.UI.Widgets;

namespace Ironvale.UI.Hud;

/// <summary>Shows the rewards for winning all stars of a level.</summary>
public sealed class ObjectiveRewardUI : Component
{
    /// <summary>The stars of each reward, without the first one, which every level has.</summary>
    public Image[][] m_StarImages { get; set; } = [];

    public UIImageText[] m_Rewards { get; set; } = [];

    /// <param name="show">Whether the rewards are shown at all.</param>
    /// <param name="starCount">How many stars the level has besides the first one.</param>
    /// <param name="rewards">The rewards.</param>
    public void Setup(bool show, int starCount, IReadOnlyList<Reward> rewards)
    {
        Object.Active = show;
        if (!show)
            return;
        foreach (var stars in m_StarImages)
        {
            for (var i = 0; i < stars.Length; i++)
                stars[i].Object.Active = i < starCount;
        }
        for (var i = 0; i < m_Rewards.Length; i++)
        {
            m_Rewards[i].Object.Active = i < rewards.Count;
            if (i >= rewards.Count)
                continue;
            var reward = DailyRewards.WithBoosters(DailyRewards.AsGiven(rewards[i]));
            m_Rewards[i].text.Text = Describe(reward);
            m_Rewards[i].image.Texture = DailyRewards.getRewardImage(reward);
        }
    }

    private static string Describe(Reward reward)
    {
        var name = DailyRewards.GetRewardName(reward);
        return name.Length == 0 ? Strings.GetValue("Geral.Coin", reward.count)
            : reward.count > 1 ? Strings.FormatWithCulture("{0:n0} x {1}", reward.count, name)
            : name;
    }
}
