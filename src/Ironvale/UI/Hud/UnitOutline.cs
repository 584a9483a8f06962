using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Infantry;

namespace Ironvale.UI.Hud;

/// <summary>
/// Outlines lorries and other units in the colour of enemies or friends, and colours their health bars. Tanks have
/// <see cref="OwnTankMark"/> for that, and other armed units <see cref="ArmedEnemyOutline"/>.
/// </summary>
internal static class UnitOutline
{
    // The widths of the lines around vehicles and around soldiers, in pixels of a picture that is 720 pixels high.
    private const float Width = 2.5f;
    private const float SoldiersWidth = 1.6f;

    /// <summary>Outlines a unit until its death. The unit comes from a pool, so it may have had an outline before.</summary>
    /// <param name="unit">A living unit.</param>
    /// <param name="isEnemy">Whether the unit is an enemy of the player.</param>
    public static void Show(SceneObject unit, bool isEnemy)
    {
        if (unit.Get<ModelOutline>() is not { } outline)
        {
            outline = unit.Add<ModelOutline>();
            unit.Require<HealthCustom>().onDeath += (_, _) => outline.Enabled = false;
        }
        outline.Enabled = true;
        outline.Width = unit.Get<Soldier>() is null ? Width : SoldiersWidth;
        outline.Colour = isEnemy ? OwnTankMark.Enemy : Color.White;
        outline.Shade = Color.Lerp(outline.Colour, Color.Black, 0.3f);
        if (unit.GetInTree<UIHealthBar>(includeInactive: true) is not { } bar)
            return;
        bar.m_FullHealthColor = isEnemy ? OwnTankMark.Enemy : Theme.Good;
        bar.m_ZeroHealthColor = OwnTankMark.Enemy;
        bar.SetHealthUI();
    }
}
