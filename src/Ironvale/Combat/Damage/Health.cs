/*
 * Adds a health bar and an explosion to the health rules of the base class. The bar is made once,
 * on creation, and lasts until the object is destroyed, so it outlives a death; the explosion is
 * borrowed from the pool at each death. Neither is created where GameLoop.IsWatched is false.
 */
using Ironvale.Combat.Control;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Pooling;
using Ironvale.Engine.UI;
using Ironvale.Net;
using Ironvale.UI.Hud;

namespace Ironvale.Combat.Damage;

/// <summary>
/// The health of a vehicle, with a bar above it, smoke when it is badly damaged and an explosion when it is destroyed.
/// </summary>
public sealed partial class Health : HealthCustom
{
    private SceneObject? m_HealthBar;

    public Template? m_PrefabHealthBar { get; set; }

    /// <summary>The effect and sound of the vehicle's destruction.</summary>
    public Template? m_ExplosionPrefab { get; set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (GameLoop.IsWatched && m_PrefabHealthBar is not null)
            m_HealthBar = CreateHealthBar(m_PrefabHealthBar);
    }

    protected override void OnDeath(uint pNetIDByEnemy, Weapon pWeaponType)
    {
        base.OnDeath(pNetIDByEnemy, pWeaponType);
        if (!GameLoop.IsWatched)
            return;
        // OnChangeHealth leaves running smoke alone at zero health, so it must end here.
        HideSmoke();
        if (m_ExplosionPrefab is not null && Pool.Find(Util.k_Pool) is { } pool)
            PlayExplosion(pool, m_ExplosionPrefab);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        HideSmoke();
        m_HealthBar?.Destroy();
    }

    private SceneObject CreateHealthBar(Template pPrefab)
    {
        var bar = pPrefab.Make(Object);
        // The search includes inactive objects, so a hidden canvas gets its camera too. Without a
        // camera rig the camera is null, but the bar is still made.
        bar.GetInTree<Canvas>(includeInactive: true)?.Camera = Scenes.Find("/CameraRig")?.Get<CameraControl>()?.mainCamera;
        bar.Require<UIHealthBar>().ConfigureUIHealt(this);
        return bar;
    }

    /// <summary>
    /// Nothing glues the explosion to the vehicle, so it stays where the vehicle died until the
    /// effect's duration is over.
    /// </summary>
    private void PlayExplosion(Pool pPool, Template pPrefab)
    {
        var explosion = pPool.Take(pPrefab, Position, Rotation);
        var efect = explosion.Require<EfectionFX>();
        pPool.GiveBack(explosion, efect.duration);
        efect.Play();
        explosion.Get<AudioSource>()?.Play();
    }
}
