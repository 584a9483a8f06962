using Ironvale.Combat.Damage;
using Ironvale.Engine.Physics;

namespace Ironvale.Match.Objectives;

/// <summary>
/// Keeps a unit out of the fight until its stage of the level begins. Until then a shield surrounds the unit. The unit attacks
/// nothing, takes no damage, and can't be pushed away.
/// </summary>
public sealed class StageShield : Component
{
    // Any value above 0 shows the shield. Shots don't lower it, since nothing damages a unit that waits for its stage.
    private const float k_Level = 100;

    private SceneObject m_Stage = null!;
    private Action m_Begin = null!;

    public static bool Covers(SceneObject unit) => unit.Get<StageShield>() is not null;

    /// <summary>Calls a function when the stage of a unit begins, and shields the unit until then.</summary>
    /// <param name="unit">The unit. It comes from a pool, so it may have a shield from an earlier attempt.</param>
    /// <param name="stage">The stage's object, or null for a unit that fights from the beginning.</param>
    /// <param name="begin">Lets the unit fight.</param>
    public static void Hold(SceneObject unit, SceneObject? stage, Action begin)
    {
        unit.Get<StageShield>()?.Destroy();
        if (stage is null)
        {
            begin();
            return;
        }
        unit.Require<HealthCustom>().shieldLevel = k_Level;
        unit.Add(new StageShield { m_Stage = stage, m_Begin = begin });
    }

    protected override void OnFrame()
    {
        // This is set in every frame, because the match enables vehicles some time after they are placed, and lets them move
        // then.
        Object.Require<Body>().IsKinematic = !m_Stage.ActiveInTree;
        if (!m_Stage.ActiveInTree)
            return;
        Object.Require<HealthCustom>().shieldLevel = 0;
        Destroy();
        m_Begin();
    }
}
