using Ironvale.Engine.UI;
using Ironvale.Profile;

namespace Ironvale.Garage.Rewards;

/// <summary>The badge of an achievement, with what it is given for and how far the player is.</summary>
public sealed class UIAchievement : Component
{
    private const float k_missing = 0.4f;

    public Image m_Picture { get; set; } = null!;

    public Label m_Goal { get; set; } = null!;

    /// <summary>The player's steps towards the achievement; hidden if a single event reaches it, and once it is reached.</summary>
    public Slider m_Way { get; set; } = null!;

    public Label m_Steps { get; set; } = null!;

    /// <summary>The frame around an achievement that the player has reached.</summary>
    public Graphic m_Reached { get; set; } = null!;

    /// <param name="goal">The achievement.</param>
    /// <param name="mine">The player's progress; null without any.</param>
    public void Show(GameAchievementBase goal, GameAchievement? mine)
    {
        var isReached = mine is { IsUnlocked: true };
        m_Picture.Texture = goal.texture;
        m_Picture.Color = Color.White.WithAlpha(isReached ? 1 : k_missing);
        m_Goal.Text = goal.localizedDescriptin;
        m_Reached.Object.Active = isReached;
        m_Way.Object.Active = m_Steps.Object.Active = !isReached && goal.TotalSteps > 1;
        m_Way.Maximum = goal.TotalSteps;
        m_Way.Value = mine?.CurrentSteps ?? 0;
        m_Steps.Text = $"{mine?.CurrentSteps ?? 0} / {goal.TotalSteps}";
    }
}
