using Ironvale.Content;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Combat.Rendering;

/// <summary>
/// Base of the networked things whose look can change while they exist. The look is a render model, a template of its own
/// with a <see cref="BaseRender"/> on top, which is taken from the pool and given back to it.
/// </summary>
public abstract partial class RenderBase : KvoNetworkBehaviour
{
    protected const uint k_startBitSerialization = 1;

    /// <summary>Meshes, muzzles and anchors of a model lie within so many levels.</summary>
    private const int k_ModelDepth = 5;

    private readonly Synced<string> m_PrefabRenderResources;
    private bool m_LoadPrefabResurces;

    protected RenderBase()
    {
        var state = NewState();
        m_PrefabRenderResources = state.Field(
            k_startBitSerialization, changed: (Action<string>)SetPrefabRenderResources, initial: "");
    }

    /// <summary>The model that a template starts with. Change it later through <see cref="prefabRender"/>.</summary>
    public Template? m_PrefabRender { get; set; }

    /// <summary>Below which the model stands; by default the object itself.</summary>
    public SceneObject? m_PrefabParent { get; set; }

    /// <summary>The model shown now, or null.</summary>
    public BaseRender? render { get; private set; }

    /// <summary>Whether a model is shown and <see cref="OnInitRender"/> has run for it.</summary>
    public bool renderInit { get; private set; }

    /// <summary>The model's template. Another one replaces the model on this peer alone.</summary>
    [NotAuthored]
    public Template? prefabRender
    {
        get => m_PrefabRender;
        set
        {
            if (value == m_PrefabRender)
                return;
            ReleaseRender();
            m_PrefabRender = value;
            InitPrefabRender(pUsePool: true);
        }
    }

    /// <summary>On the server: names the model, so that every peer shows it. An empty name leaves the present one.</summary>
    [NotAuthored]
    public string prefabRenderResources
    {
        get => m_PrefabRenderResources;
        set => m_PrefabRenderResources.Change(value);
    }

    /// <summary>Raised while <see cref="render"/> is still the model that is being given back.</summary>
    public event Action? onUnspawRender;

    /// <summary>Gives a model back that was chosen by its name.</summary>
    public void UnloadResources()
    {
        if (!m_LoadPrefabResurces)
            return;
        m_LoadPrefabResurces = false;
        prefabRender = null;
    }

    /// <summary>
    /// Gives the model back if it came from the pool. One that was made with the object stays for its next use.
    /// </summary>
    public void UnspawnRender()
    {
        if (render.IsAlive() && Pool.Find(Util.k_Pool)?.IsTaken(render.Object) == true)
            prefabRender = null;
    }

    public override void resetInstance()
    {
        base.resetInstance();
        UnloadResources();
        UnspawnRender();
    }

    /// <summary>Runs for every model that is shown: the place to take its named parts. Call the base first.</summary>
    protected virtual void OnInitRender(BaseRender pRenderType) { }

    protected override void OnCreated() => InitPrefabRender(pUsePool: false);

    protected override void OnDestroyed()
    {
        UnloadResources();
        UnspawnRender();
    }

    protected override void OnStartClientOrServer()
    {
        base.OnStartClientOrServer();
        SetPrefabRenderResources(m_PrefabRenderResources);
    }

    private void SetPrefabRenderResources(string pValue)
    {
        UnloadResources();
        m_PrefabRenderResources.Value = pValue;
        if (string.IsNullOrEmpty(pValue))
            return;
        // The name may come from another machine: it can only choose from the game's own models.
        var model = GameTemplates.All.FirstOrDefault(template => template.Name == pValue);
        if (model?.Original.Get<BaseRender>() is null)
        {
            Log.Error($"{Name} can't be shown as \"{pValue}\": there is no render model of that name.");
            return;
        }
        m_LoadPrefabResurces = true;
        prefabRender = model;
    }

    private void InitPrefabRender(bool pUsePool)
    {
        if (m_PrefabRender is not { } template)
            return;
        var model = MakeModel(template, pUsePool);
        model.SetLayer(Object.Layer, k_ModelDepth);
        render = model.Get<BaseRender>();
        if (render is null)
        {
            Log.Error($"Prefab Render {Name} not have script BaseRender");
            return;
        }
        render.SetDefaults();
        // It may come from the pool with the paint of its last owner.
        model.Get<ApplyDecal>()?.SetDefaults();
        OnInitRender(render);
        renderInit = true;
    }

    private SceneObject MakeModel(Template template, bool pUsePool)
    {
        var parent = m_PrefabParent ?? Object;
        return pUsePool && Pool.Find(Util.k_Pool) is { } pool
            ? pool.Take(template, parent: parent, prepare: static model =>
            {
                model.LocalPosition = Vector3.Zero;
                model.LocalRotation = model.Template!.Original.LocalRotation;
            })
            : template.Original.Copy(parent);
    }

    private void ReleaseRender()
    {
        if (render is not { } old)
            return;
        if (old.IsAlive())
            old.Object.SetParent(null);
        var isKept = Pool.Find(Util.k_Pool)?.GiveBack(old.Object) == true;
        onUnspawRender?.Invoke();
        render = null;
        renderInit = false;
        if (!isKept)
            old.Object.Destroy();
    }
}
