using Ironvale.Combat.Damage;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;
using Ironvale.Profile;

namespace Ironvale.Combat.Items;

/// <summary>
/// A crate that bursts when something hits it hard enough, or an explosion does. What was in it then lies there.
/// </summary>
public sealed partial class PeakupCrate : UsingItemBase, IAffectedExplosion, ICollisionBegan
{
    private readonly Synced<MaterialEnum> m_Material;
    private MaterialEnum m_MaterialInitial;

    public PeakupCrate() => m_Material = NewState().Field(2, changed: (Action<MaterialEnum>)SetMaterial);

    /// <summary>Raised on every peer that plays the bursting, with the crate.</summary>
    public event Action<SceneObject>? onDestroyCrate;

    /// <summary>While it is whole.</summary>
    public SceneObject? m_Crate { get; set; }

    public Material? m_MaterialWood { get; set; }

    public Material? m_MaterialIron { get; set; }

    public Material? m_MaterialSteel { get; set; }

    /// <summary>Always lies where it burst.</summary>
    public Template? m_prefabOnCrateDestroy { get; set; }

    /// <summary>The layers of what can break it by running into it.</summary>
    public int m_LayoutDestroy { get; set; }

    /// <summary>The weakest impulse that breaks it, in kg·m/s.</summary>
    public float m_breakForce { get; set; } = 1.6f;

    public MaterialEnum material { get => m_Material; set => m_Material.Change(value); }

    public void OnCollisionBegan(in Collision collision)
    {
        if (m_LayoutDestroy.IsInLayerMask(collision.Other.Object)
            && collision.Impulse.LengthSquared() >= m_breakForce * m_breakForce)
            DestryCrater();
    }

    public void AddExplosionForce(float pExplosionForce, Vector3 pPosition, float pExplosionRadius)
    {
        DestryCrater();
        PushPieces(pExplosionForce, pPosition, pExplosionRadius);
    }

    public override void resetInstance()
    {
        base.resetInstance();
        material = m_MaterialInitial;
        onDestroyCrate = null;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        m_MaterialInitial = m_Material;
    }

    protected override void OnStartClientOrServer()
    {
        base.OnStartClientOrServer();
        ConfigMaterial();
        // Whoever joins after it burst sees nothing of it.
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
        onDestroyCrate?.Invoke(Object);
        if (NetServer.IsActive && m_prefabOnCrateDestroy is { } content && Pool.Find(Util.k_Pool) is { } pool)
            NetServer.Spawn(pool.Take(content, Position));
    }

    /// <summary>
    /// Only the server's decision counts; a client that sees the hit first just hides it already. When the server has seen a
    /// weaker one, it is still there.
    /// </summary>
    private void DestryCrater()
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
