using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Effects;
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Content.Models;

/// <summary>
/// Shows the damage of a vehicle or a placed weapon: soot on its paint, then parts that hang or are lost, and at last its wreck.
/// The "Health" component adds the smoke. All of this is decoration, so it does nothing without a window, except in tests.
/// </summary>
public sealed class BattleScars : Component
{
    /// <summary>A vehicle whose health is below this share shows its torn parts.</summary>
    private const float TornAt = 0.55f;

    // More soot would hide the colour by which players tell vehicles apart.
    private const float k_MostSoot = 0.5f;

    private static readonly int _Soot = PropertySet.Id(nameof(_Soot));

    private static bool isTested;

    private IHealth? health;
    private float shown = 1;
    private bool isTorn;

    static BattleScars() => GameLoop.Resetting += static () => isTested = false;

    /// <summary>Whether damage is shown. A test without a window can switch it on.</summary>
    public static bool AreShown { get => isTested || Window.IsOpen; set => isTested = value; }

    public List<MeshRenderer> Renderers { get; set; } = [];

    /// <summary>The parts that the renderers show, in the same order.</summary>
    public List<ArmourPart> Parts { get; set; } = [];

    protected override void OnEnabled()
    {
        Wreck.MakeRoom(Position);
        Show(1);
    }

    protected override void OnDisabled()
    {
        health?.onDeath -= LeaveWreck;
        health = null;
    }

    protected override void OnLateFrame()
    {
        if (!AreShown)
            return;
        if (health is null)
        {
            health = Object.Root.Get<IHealth>();
            health?.onDeath += LeaveWreck;
        }
        // A vehicle has no health before its first frame and after its death.
        if (health is not { currentHealth: > 0 })
            return;
        var share = Math.Clamp(health.currentHealth / health.GetStartingHealth(), 0, 1);
        if (share != shown)
            Show(share);
    }

    private void Show(float share)
    {
        shown = share;
        var tears = share < TornAt;
        for (var i = 0; i < Renderers.Count; i++)
        {
            Renderers[i].Properties.Set(_Soot, (1 - share) * k_MostSoot);
            if (tears != isTorn)
                Renderers[i].Mesh = tears ? Parts[i].Torn : Parts[i].Whole;
        }
        if (tears && !isTorn)
            EffectParts.Play(Blasts.Shreds, Position + Object.Up, Rotation);
        isTorn = tears;
    }

    private void LeaveWreck(uint killer, Weapon weapon)
    {
        if (AreShown && Pool.Find(Util.k_Pool) is { } pool)
        {
            // Drowning counts as damage without a weapon.
            if (weapon == Weapon.none && Wreck.IsSinking(Position))
                Wreck.LeaveAfloat(pool, Object);
            else
                Wreck.Leave(pool, Object, NetClient.Find(killer)?.Object);
        }
    }
}
