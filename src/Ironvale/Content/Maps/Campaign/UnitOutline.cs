using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// Outlines the units of a level in the colour of enemies or friends. Tanks have <see cref="OwnTankMark"/> for that.
/// </summary>
internal static class UnitOutline
{
    private const float Width = 2.5f;

    /// <summary>Outlines a unit until its death. The unit comes from a pool, so it may have had an outline before.</summary>
    /// <param name="unit">A living unit.</param>
    /// <param name="isEnemy">Whether the unit is an enemy of the player.</param>
    /// <param name="hasLine">
    /// Whether a line surrounds the unit. Without it, only the part of the unit that is hidden behind a house is marked.
    /// </param>
    public static void Show(SceneObject unit, bool isEnemy, bool hasLine = true)
    {
        if (unit.Get<ModelOutline>() is not { } outline)
        {
            outline = unit.Add<ModelOutline>();
            unit.Require<HealthCustom>().onDeath += (_, _) => outline.Enabled = false;
        }
        outline.Enabled = true;
        outline.Width = hasLine ? Width : 0;
        outline.Colour = isEnemy ? OwnTankMark.Enemy : Color.White;
        outline.Shade = Color.Lerp(outline.Colour, Color.Black, 0.3f);
    }
}
