using Ironvale.Combat.Damage;
using Ironvale.Engine.Physics;

namespace Ironvale.Match;

/// <summary>Who waits at a place for a tank that is about to appear there, and knows nothing of them.</summary>
internal static class Ambush
{
    /// <summary>Metres within which enemies make a place a bad one: those who see it, and those behind a wall.</summary>
    private const float k_InSight = 50;
    private const float k_OutOfSight = 30;

    /// <summary>The same for a man on foot who sees it.</summary>
    private const float k_Soldier = 25;

    // Of the one who looks, and of the tank that he would see.
    private static readonly Vector3 s_Eye = Vector3.UnitY * 1.6f;
    private static readonly Vector3 s_Hull = Vector3.UnitY;

    private static readonly int s_Walls =
        1 << GameLayers.Default | 1 << GameLayers.Ground | 1 << GameLayers.Environment | 1 << Layers.Number("Destructible");

    /// <summary>From 0 where nobody is who matters, to 2 for an enemy who stands there and looks.</summary>
    public static float PerilAt(Vector3 place, Predicate<SceneObject> isEnemy)
    {
        var most = 0f;
        foreach (var entity in GameManager.s_EntityInPlay)
        {
            var distance = Vector3.Distance(entity.Position, place);
            if (distance < k_InSight && entity.Get<IHealth>()?.IsDeath() == false && isEnemy(entity))
                most = MathF.Max(most, PerilOf(entity, distance, place));
        }
        return most;
    }

    private static float PerilOf(SceneObject enemy, float distance, Vector3 place)
    {
        if (enemy.Layer is GameLayers.Terrorist or GameLayers.Military)
            return distance < k_Soldier && Sees(enemy, place) ? 1 - distance / k_Soldier : 0;
        return Sees(enemy, place) ? 2 - distance / k_InSight : MathF.Max(1 - distance / k_OutOfSight, 0);
    }

    private static bool Sees(SceneObject enemy, Vector3 place)
    {
        var eye = enemy.Position + s_Eye;
        var way = place + s_Hull - eye;
        return !Probe.Ray(eye, way, way.Length(), s_Walls, out _, triggers: false);
    }
}
