using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Infantry;

namespace Ironvale.UI.Hud;

/// <summary>
/// Outlines lorries and other units in the colour of their side, and colours their health bars. Tanks have
/// <see cref="OwnTankMark"/> for that. Units that choose their colour themselves have a <see cref="SideOutline"/>.
/// </summary>
internal static class UnitOutline
{
    // The widths of the lines around large units, and around soldiers, drones and placed guns, which a wider line would cover. In
    // pixels of a picture that is 720 pixels high.
    private const float Width = 2.5f;
    private const float SmallWidth = 1.6f;

    /// <summary>Outlines a unit until its death. The unit comes from a pool, so it may have had an outline before.</summary>
    /// <param name="unit">A living unit.</param>
    /// <param name="side">The colour of the unit's side. The health bar is red for enemies and green for all others.</param>
    public static void Show(SceneObject unit, Color side)
    {
        var isEnemy = side == OwnTankMark.Enemy;
        if (unit.Get<ModelOutline>() is not { } outline)
        {
            outline = unit.Add<ModelOutline>();
            unit.Require<HealthCustom>().onDeath += (_, _) => outline.Enabled = false;
        }
        outline.Enabled = true;
        outline.Width = unit.Get<Soldier>() is null && unit.Get<artefactUnit>() is null ? Width : SmallWidth;
        outline.Colour = side;
        outline.Shade = Color.Lerp(outline.Colour, Color.Black, 0.3f);
        if (unit.GetInTree<UIHealthBar>(includeInactive: true) is not { } bar)
            return;
        bar.m_FullHealthColor = isEnemy ? OwnTankMark.Enemy : Theme.Good;
        bar.m_ZeroHealthColor = OwnTankMark.Enemy;
        bar.SetHealthUI();
    }
}
