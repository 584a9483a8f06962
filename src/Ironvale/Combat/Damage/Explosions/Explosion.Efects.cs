using Ironvale.Combat.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;
using Ironvale.Services;

namespace Ironvale.Combat.Damage;

/// <summary>The effects, sounds and craters of the explosion, and its force on loose objects.</summary>
public sealed partial class Explosion
{
    /// <summary>Explosions with a smaller radius in metres leave no crater.</summary>
    private const float K_minRadiusDamager = 0.05f;

    /// <summary>
    /// The greatest speed in metres per second that an explosion gives to an object that isn't an
    /// <see cref="IAffectedExplosion"/>. Light ones, such as magnetic mines, would fly off the map otherwise.
    /// </summary>
    private const float k_FastestThrow = 8;

    private WeaponEfects? FindEfect(MaterialEfect pMaterial)
    {
        var efect = InventoryManager.FindWeaponEfectOrDefault(weaponDefItem, pMaterial);
        if (efect is null)
            Log.Error($"{Name} WepEfect == null");
        return efect;
    }

    private void PlaySoundAndEfects(WeaponEfects? pWepEfect)
    {
        if (Object.Get<AudioSource>() is not { } source)
            AnalyticsManager.AnalyticsLogException("Explosion:No AudioSource found", isFatal: true);
        else if (pWepEfect is null)
            AnalyticsManager.AnalyticsLogException("Explosion:pWepEfect is null", isFatal: true);
        // An inactive object plays no sound. A client hides the missiles that are mounted on a destroyed vehicle before it is
        // told that they went off.
        else if (Object.ActiveInTree)
            InventoryManager.PlayAudioEfect(source, pWepEfect);
        if (Pool.Find(Util.k_Pool) is { } pool)
            ShowEfects(pool, pWepEfect);
    }

    private void ShowEfects(Pool pPool, WeaponEfects? pWepEfect)
    {
        foreach (var (collider, nearest) in m_Victims)
        {
            if (collider.IsAlive())
                collider.Object.Get<RegMaterialEfect>()?.playEfect(pPool, nearest);
        }
        if (pWepEfect?.m_PrefabEfect is { } template)
        {
            var shown = pPool.Take(template, Position, Rotation);
            var efect = shown.Require<EfectionFX>();
            efect.Play();
            pPool.GiveBack(shown, pWepEfect.m_TimeEfect > 0 ? pWepEfect.m_TimeEfect : efect.duration);
        }
        MakeCrater();
    }

    /// <summary>
    /// Makes a crater. That of an explosion on the ground is twice as wide as the explosion's radius. The higher the explosion
    /// was, the smaller is its crater.
    /// </summary>
    private void MakeCrater()
    {
        if (!weaponDefItem.m_MakeCrater || Radius <= K_minRadiusDamager || PerformaceManager.Instance is { disabledCrater: true }
            || !Probe.Ray(Position + Vector3.UnitY, -Vector3.UnitY, Radius + 1, 1 << GameLayers.Ground, out var ground))
            return;
        var height = Vector3.Distance(Position, ground.Point);
        if (height > Radius || Pool.Find(DecalPool.k_Pool) is not { } pool
            || ground.Collider.Object.GetInAncestors<RegMaterialEfect>()?.craterPrefab is not { } template)
            return;
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, RandomSource.Shared.Whole(0, 360) * Rotations.ToRadians);
        var crater = pool.Take(template, ground.Point, Rotations.Look(Vector3.UnitZ, ground.Normal) * turn);
        crater.LocalScale = Vector3.One * ((1 - height / Radius) * 2 * Radius / WidthOf(crater));
    }

    private static float WidthOf(SceneObject pCrater)
    {
        var size = pCrater.GetInTree<MeshRenderer>()?.Mesh?.Bounds.Size ?? Vector3.Zero;
        var width = MathF.Max(size.X, size.Z);
        return width > 0 ? width : 1;
    }

    /// <summary>
    /// On the server: pushes loose objects. An <see cref="IAffectedExplosion"/> decides itself how it is pushed. Another object
    /// isn't pushed if a client owns it, so that it stays where its owner sees it.
    /// </summary>
    private void PhysicForces()
    {
        var force = weaponDefItem.m_ExplosionForce * (1 + m_AddOnExplosion);
        foreach (var (collider, _) in m_Victims)
        {
            // Explosives that have gone off aren't pushed, because their sound is played at their place.
            if (!collider.IsAlive() || collider.Entity.Get<Explosion>() is { exploded: true })
                continue;
            if (collider.Object.Get<IAffectedExplosion>() is { } loose)
                loose.AddExplosionForce(force, Position, Radius);
            else if (collider.Body is { IsKinematic: false } body && body.Object.Get<NetObject>() is { HasAuthority: true })
                body.Blast(MathF.Min(force, body.Mass * k_FastestThrow), Position, Radius);
        }
    }
}
