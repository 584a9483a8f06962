using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.UI.Framework;

namespace Ironvale.Content.Maps.Frostmere;

/// <summary>
/// The water below the ice. It destroys every vehicle or soldier that falls in. An enemy who broke the ice there gets the kill.
/// </summary>
internal sealed class ColdWater : Component, ITouchBegan
{
    // The depth in metres at which a vehicle or soldier is lost.
    private const float Depth = 1.1f;

    private const float Height = 2;
    private const float SecondsToRead = 4;

    public static void Place(Vector2[] lake)
    {
        var min = lake.Aggregate(Vector2.Min);
        var max = lake.Aggregate(Vector2.Max);
        var middle = (min + max) / 2;
        var water = new SceneObject("ColdWater")
        {
            Layer = GameLayers.IgnoreRaycast,
            Position = new Vector3(middle.X, IceField.Level - Depth - Height / 2, middle.Y),
        };
        water.Add(new BoxCollider { Size = new Vector3(max.X - min.X, Height, max.Y - min.Y), IsTrigger = true });
        water.Add<ColdWater>();
    }

    public void OnTouchBegan(Touch touch)
    {
        if (touch.Other.Entity.Get<PlayerIdentity>() is { IsLocalPlayer: true, tankManager.IsAlive: true })
            WindowsManager.TellNews(Explain(touch.Other.Entity), SecondsToRead);
        if (!NetServer.IsActive)
            return;
        // Items that fall in are removed, because new ice would cover them.
        if (touch.Other.Entity.Get<UsingItemBase>() is { hasUsed: false } item)
            Util.RemoveNetworkInstance(item.Object, pDestroy: false);
        if (touch.Other.Entity.Get<HealthCustom>() is not { } victim || victim.IsDeath())
            return;
        victim.TakeDamage(float.MaxValue, FindKiller(victim.Object), Weapon.none);
    }

    /// <summary>
    /// Returns the enemy who broke the ice below a vehicle or soldier, or null. An ally isn't named as the killer: the game
    /// ignores damage by allies, so the vehicle would drive on below the ice.
    /// </summary>
    private static SceneObject? FindKiller(SceneObject victim) =>
        ThinIce.WhoBroke(victim.Position) is { } culprit && GameManager.AreEnemies(culprit, victim) ? culprit : null;

    private static string Explain(SceneObject victim) => FindKiller(victim)?.Get<PlayerIdentity>() is { } killer
        ? Strings.GetValue("Match.IceBrokenBy", killer.ShownName)
        : Strings.GetValue("Match.FellThroughIce");
}
