using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Effects;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Content.Maps.Frostmere;

/// <summary>Makes a sheet of ice break under explosions. After a while the hole freezes over again.</summary>
public sealed class ThinIce : Component
{
    private const float Health = 90;
    private const float FreezesAfter = 25;

    // Equipment lower than this number of metres above the ice stands on it. Higher equipment flies.
    private const float StandsBelow = 0.5f;

    private static readonly Template Splash = EffectParts.UprightTemplate("IceSplash", static parts => parts
        .AddAt(new(0, 0, 0.2f), Clouds.Earth with
        {
            Burst = 16,
            Speed = new(2, 5.5f),
            Spread = 50,
            Size = new(0.3f, 0.7f),
            Radius = 1.6f,
            ColourOverLife = new((0, Color.FromRgb(0xEAF4FB)), (1, Color.FromRgb(0xB9D6EA))),
        })
        .AddAt(new(0, 0, 0.1f), ParticleKinds.Debris with
        {
            Burst = 14,
            Speed = new(1.5f, 5),
            Radius = 1.8f,
            Size = new(0.2f, 0.6f),
            ColourOverLife = new((0, Color.FromRgb(0xC4DFF0))),
        }));

    /// <summary>The template to place on the middle of each thin sheet.</summary>
    public static readonly Template Template = new("ThinIce", static ice =>
    {
        ice.Layer = GameLayers.Destructible;
        ice.Add<NetObject>();
        ice.Add(new HealthCustom { startingHealth = Health });
        ice.Add(new BoxCollider { Centre = new Vector3(0, -0.15f, 0), Size = new Vector3(4.6f, 0.2f, 4.6f), IsTrigger = true });
        ice.Add<ThinIce>();
    });

    private HealthCustom health = null!;

    /// <summary>
    /// Returns the vehicle or other object that broke the hole in the ice nearest to a place. Returns null if there is no hole,
    /// or if that object no longer exists.
    /// </summary>
    public static SceneObject? WhoBroke(Vector3 at)
    {
        var hole = Engine.Objects.Scenes.FindAll<ThinIce>()
            .Where(static ice => ice.health.IsDeath())
            .MinBy(ice => Vector3.DistanceSquared(ice.Position, at));
        return hole?.health.m_LastEnemyAttack.Alive();
    }

    protected override void OnCreated()
    {
        health = Object.Require<HealthCustom>();
        health.onChangeHealth += () => IceSheet.At(Position)?.Show(health.currentHealth / health.startingHealth);
        health.onDeath += OnBroken;
    }

    private void OnBroken(uint killer, Weapon weapon)
    {
        if (NetServer.IsActive)
        {
            SinkEquipment();
            health.ExecuteAfterTime(FreezesAfter, health.SetDefaults);
        }
        else
        {
            health.m_LastEnemyAttack = NetClient.Find(killer)?.Object;
        }
        if (!GameLoop.IsWatched || Pool.Find(Util.k_Pool) is not { } pool)
            return;
        var effect = pool.Take(Splash, Position);
        if (effect.Get<EfectionFX>() is not { } player)
            return;
        player.Play();
        pool.GiveBack(effect, player.duration);
    }

    /// <summary>Destroys mines, gun stands and other equipment that stood on the sheet. Drones fly on.</summary>
    private void SinkEquipment()
    {
        var sheet = IceSheet.At(Position);
        var equipment = artefactUnit.s_List.Select(static unit => unit.Object)
            .Concat(MineActivation.s_List.FindAll(static mine => !mine.m_Explosion.exploded).Select(static mine => mine.Object));
        foreach (var thing in equipment.ToArray())
        {
            if (!thing.ActiveInTree || thing.Position.Y > Position.Y + StandsBelow || IceSheet.At(thing.Position) != sheet)
                continue;
            if (thing.Get<HealthCustom>() is { } itsHealth)
                itsHealth.InternalSelfDestory();
            else
                Util.RemoveNetworkInstance(thing);
        }
    }
}
