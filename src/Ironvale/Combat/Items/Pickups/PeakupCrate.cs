using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Profile;

namespace Ironvale.Combat.Items;

/// <summary>A crate that breaks after a hard impact or an explosion, and leaves its content on the ground.</summary>
public sealed partial class PeakupCrate : UsingItemBase, IAffectedExplosion, ICollisionBegan
{
    // A crate breaks if the middle of a player's or bot's tank is this many metres from its own, so that the two touch. A tank
    // that stands beside a crate that has just come down doesn't have to drive against it.
    private const float k_Reach = 3;

    private readonly Synced<MaterialEnum> m_Material;

    public PeakupCrate() => m_Material = NewState().Field(2, changed: (Action<MaterialEnum>)SetMaterial);

    /// <summary>Raised on the server and on each client when the crate breaks. The argument is the crate.</summary>
    public event Action<SceneObject>? onDestroyCrate;

    /// <summary>The object that is shown while the crate is whole.</summary>
    public SceneObject? m_Crate { get; set; }

    public Material? m_MaterialWood { get; set; }

    public Material? m_MaterialIron { get; set; }

    public Material? m_MaterialSteel { get; set; }

    /// <summary>The template of an object that the crate leaves when it breaks; null for none.</summary>
    public Template? m_prefabOnCrateDestroy { get; set; }

    /// <summary>The layers of objects that can break the crate by an impact.</summary>
    public int m_LayoutDestroy { get; set; }

    /// <summary>The least impulse that breaks the crate, in kg·m/s.</summary>
    public float m_breakForce { get; set; } = 1.6f;

    /// <summary>Whether impacts and explosions break the crate. If not, only <see cref="DestryCrater"/> does.</summary>
    public bool m_IsFragile { get; set; } = true;

    public MaterialEnum material { get => m_Material; set => m_Material.Change(value); }

    public void OnCollisionBegan(in Collision collision)
    {
        if (m_IsFragile && m_LayoutDestroy.IsInLayerMask(collision.Other.Object)
            && collision.Impulse.LengthSquared() >= m_breakForce * m_breakForce)
            DestryCrater();
    }

    protected override void OnPhysicsStep()
    {
        if (!m_IsFragile || !NetServer.IsActive || m_Crate is not { Active: true })
            return;
        foreach (var tank in GameManager.s_Tanks)
        {
            if (tank is not { IsAlive: true, m_Instance.ActiveInTree: true }
                || Vector3.Distance(tank.m_Instance.Position, Position) >= k_Reach)
                continue;
            DestryCrater();
            return;
        }
    }

    public void AddExplosionForce(float pExplosionForce, Vector3 pPosition, float pExplosionRadius)
    {
        if (m_IsFragile)
            DestryCrater();
        PushPieces(pExplosionForce, pPosition, pExplosionRadius);
    }

    protected override void OnStartClientOrServer()
    {
        base.OnStartClientOrServer();
        ConfigMaterial();
        // Clients that join after the crate was broken don't see its pieces.
        if (hasUsed)
            m_CrateDestroyed?.Active = false;
    }

    protected override void Enable()
    {
        base.Enable();
        MakeWhole();
    }

    protected override void Disable()
    {
        base.Disable();
        m_Crate?.Active = false;
    }

    protected override void ClientUsingItem()
    {
        Object.Get<Body>()?.IsKinematic = true;
        m_Crate?.Active = false;
        m_CrateDestroyed?.Active = true;
        Burst();
        onDestroyCrate?.Invoke(Object);
        if (NetServer.IsActive && m_prefabOnCrateDestroy is { } content && Pool.Find(Util.k_Pool) is { } pool)
            NetServer.Spawn(pool.Take(content, CrateSpawner.FindGround(Position, 1 << GameLayers.Ground)));
    }

    /// <summary>
    /// Breaks the crate. The server decides whether it breaks. A client that notices a hit hides the crate immediately, and shows
    /// it again if the server doesn't confirm the hit.
    /// </summary>
    public void DestryCrater()
    {
        if (m_Crate is { Active: true })
            UsingItem(null, NetObject.None, pUsing: true, pAutoUnspawn: true);
    }

    private void SetMaterial(MaterialEnum pMaterial)
    {
        m_Material.Value = pMaterial;
        ConfigMaterial();
    }

    private void ConfigMaterial()
    {
        var look = m_Material.Value switch
        {
            MaterialEnum.wood => m_MaterialWood,
            MaterialEnum.iron => m_MaterialIron,
            MaterialEnum.steel => m_MaterialSteel,
            _ => null,
        };
        if (look is null)
            return;
        foreach (var part in Object.GetAllInTree<MeshRenderer>(includeInactive: true))
            part.Material = look;
    }
}
