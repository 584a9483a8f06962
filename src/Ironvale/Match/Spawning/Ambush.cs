using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Combat.Damage;
using Ironvale.Engine.Physics;
using Ironvale.Infantry;

namespace Ironvale.Match;

/// <summary>Rates how dangerous a place is for a tank that appears there.</summary>
internal static class Ambush
{
    /// <summary>Metres within which enemies are dangerous: those that see the place, and those that don't.</summary>
    private const float k_InSight = 50;
    private const float k_OutOfSight = 30;

    /// <summary>Metres within which a soldier on foot is dangerous, if the soldier sees the place.</summary>
    private const float k_Soldier = 25;

    // The heights of an enemy's eyes and of a tank's hull above the ground, in metres.
    private static readonly Vector3 s_Eye = Vector3.UnitY * 1.6f;
    private static readonly Vector3 s_Hull = Vector3.UnitY;

    /// <summary>Returns the danger at a place, from 0 for none to 2 for the greatest.</summary>
    public static float PerilAt(Vector3 place, Predicate<SceneObject> isEnemy)
    {
        var most = 0f;
        foreach (var entity in GameManager.s_EntityInPlay)
        {
            if (IsNear(entity, place, isEnemy, out var distance))
                most = MathF.Max(most, PerilOf(entity, distance, place));
        }
        return most;
    }

    private static bool IsNear(SceneObject entity, Vector3 place, Predicate<SceneObject> isEnemy, out float distance)
    {
        distance = Vector3.Distance(entity.Position, place);
        return distance < k_InSight && !IsUnarmed(entity) && entity.Get<IHealth>()?.IsDeath() == false && isEnemy(entity);
    }

    private static float PerilOf(SceneObject enemy, float distance, Vector3 place)
    {
        if (IsOnFoot(enemy))
            return distance < k_Soldier && Sees(enemy, place) ? 1 - distance / k_Soldier : 0;
        return Sees(enemy, place) ? 2 - distance / k_InSight : MathF.Max(1 - distance / k_OutOfSight, 0);
    }

    private static bool IsUnarmed(SceneObject enemy) => enemy.Get<LandVehicle>() is not null && enemy.Get<Shooting>() is null;

    private static bool IsOnFoot(SceneObject enemy) => enemy.Get<Soldier>() is { inAttachedWeapon: false };

    private static bool Sees(SceneObject enemy, Vector3 place) =>
        !Probe.IsBlocked(enemy.Position + s_Eye, place + s_Hull, GameLayers.Obstacles);
}
