using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>Shows the health of a vehicle in a bar above it.</summary>
public sealed class UIHealthBar : Component
{
    // The colours of a full and of an empty bar of a friend. In between, the bar has a mixture of both.
    private static readonly Color s_whole = Color.FromRgb(0x8CFF3C);
    private static readonly Color s_destroyed = Color.FromRgb(0xFF4A24);

    private IHealth? m_Health;
    private Slider? m_Slider;

    public Graphic m_FillImage { get; set; } = null!;

    public Color m_FullHealthColor { get; set; } = new(0, 1, 0);

    public Color m_ZeroHealthColor { get; set; } = new(1, 0, 0);

    /// <summary>
    /// Whose vehicle it is. The bar of an enemy is red, and that of a friend changes from green to red. On no side, the bar has
    /// its own colours.
    /// </summary>
    public Side Side
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            SetHealthUI();
        }
    }

    /// <summary>Whether the bar adapts to the size of the vehicle's model.</summary>
    public bool m_AdjustSizeXZ { get; set; }

    /// <summary>Sets the health that the bar shows. Call it once.</summary>
    public void ConfigureUIHealt(IHealth health)
    {
        m_Slider = Object.GetInTree<Slider>(includeInactive: true);
        m_Health = health;
        health.onChangeHealth += SetHealthUI;
        SetHealthUI();
    }

    public void SetHealthUI()
    {
        if (!m_Health.IsAlive() || m_Slider is not { } slider)
            return;
        var current = m_Health.currentHealth;
        var full = m_Health.GetStartingHealth();
        slider.Maximum = full;
        slider.Value = current;
        // The filled part is visible as long as the vehicle is alive.
        m_FillImage.Object.Active = current > 0;
        var (whole, destroyed) = Side switch
        {
            Side.Enemy => (SideMark.Enemy, SideMark.Enemy),
            Side.None => (m_FullHealthColor, m_ZeroHealthColor),
            _ => (s_whole, s_destroyed),
        };
        m_FillImage.Color = Color.Lerp(destroyed, whole, Math.Clamp(current / full, 0, 1));
    }

    protected override void OnEnabled() => SetHealthUI();

    protected override void OnFirstFrame()
    {
        if (m_AdjustSizeXZ)
            Object.Require<UiRect>().FitModel(Object.Parent?.GetInTree<MeshRenderer>(includeInactive: true), 1.2f);
    }
}
