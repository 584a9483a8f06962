using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Tweening;

namespace Ironvale.Combat.Ai;

/// <summary>Flies a jet in a curve over its target and away again. Near the target, all of its bombs fall in a row.</summary>
public sealed class JetAttackEliptic : TreeTask
{
    /// <summary>The squared distance from the target at which the first bomb falls, in square metres.</summary>
    private const float k_distLaucher = 2500;

    /// <summary>Metres between the places of two bombs.</summary>
    private const float k_Spacing = 4;

    /// <summary>
    /// Metres along x between start and target below which the jet flies straight. A curve for such a start would lead far out of
    /// the map.
    /// </summary>
    private const float k_LeastAside = 8;

    public Shared<Vector3> StartPosition = Vector3.Zero;
    public Shared<Vector3> targetPosition = Vector3.Zero;

    /// <summary>The jet's speed in metres per second.</summary>
    public Shared<float> speed = 0;

    private Tween? m_path;
    private Shooting? m_gun;
    private bool m_finish;
    private int m_fallen;

    protected override void OnStart()
    {
        m_finish = false;
        m_fallen = 0;
        m_gun = Object.Get<Shooting>();
        m_path = Tween.Of(Object);
        var from = StartPosition.Value;
        foreach (var place in Path(from, targetPosition.Value))
        {
            m_path.To(
                () => Object.Position, at => Object.Position = at, place, Vector3.Distance(from, place) / speed.Value,
                Ease.Linear);
            from = place;
        }
        m_path.Call(() => m_finish = true).Play();
    }

    protected override TaskResult OnTick()
    {
        if (m_finish)
            return TaskResult.Success;
        if (m_gun.Alive() is { } gun && gun.canFire
            && (m_fallen > 0 || Vector3.DistanceSquared(Object.Position, targetPosition.Value) <= k_distLaucher))
            Release(gun);
        return TaskResult.Running;
    }

    // After the end the object may be reused from the pool, so the path must not move it any more.
    protected override void OnEnd() => m_path?.Stop();

    /// <summary>Returns the points of the path: usually a parabola, seen from above, whose tip is at the target.</summary>
    internal static IEnumerable<Vector3> Path(Vector3 start, Vector3 target)
    {
        var aside = target.X - start.X;
        if (MathF.Abs(aside) < k_LeastAside)
        {
            yield return start + (target - start) with { Y = 0 } * 2;
            yield break;
        }
        var curve = (start.Z - target.Z) / (aside * aside);
        var step = MathF.Sign(aside);
        var x = start.X;
        while ((x - (target.X + aside)) * step <= 0)
        {
            x += step;
            yield return new Vector3(x, start.Y, target.Z + curve * (x - target.X) * (x - target.X));
        }
    }

    private void Release(Shooting gun)
    {
        // The second bomb hits the target. The first one is thrown farthest, because otherwise it would set off the others in
        // the air.
        var offset = (1 - m_fallen) * k_Spacing;
        gun.PrepareHoldFire();
        gun.Fire(targetPosition.Value + Vector3.Normalize(Object.Forward with { Y = 0 }) * offset);
        m_fallen++;
    }
}
