using Ironvale.Content;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Combat.Rendering;

/// <summary>
/// The base class of networked objects whose model can change. The model is created from a template of its own, with a
/// <see cref="BaseRender"/> on its top object, and may come from the pool.
/// </summary>
public abstract partial class RenderBase : KvoNetworkBehaviour
{
    protected const uint k_startBitSerialization = 1;

    /// <summary>The depth of a model's tree within which its parts get the object's layer.</summary>
    private const int k_ModelDepth = 5;

    private readonly Synced<string> m_PrefabRenderResources;
    private bool m_LoadPrefabResurces;

    protected RenderBase()
    {
        var state = NewState();
        m_PrefabRenderResources = state.Field(
            k_startBitSerialization, Wire.Text(GameConsts.k_LongestId), SetPrefabRenderResources, initial: "");
    }

    /// <summary>
    /// The template of the model. Once the object exists, change it by <see cref="prefabRender"/>, which also replaces the model.
    /// </summary>
    public Template? m_PrefabRender { get; set; }

    /// <summary>The parent of the model; by default the object itself.</summary>
    public SceneObject? m_PrefabParent { get; set; }

    /// <summary>The present model, or null.</summary>
    public BaseRender? render { get; private set; }

    /// <summary>Whether there is a model and <see cref="OnInitRender"/> has run for it.</summary>
    public bool renderInit { get; private set; }

    /// <summary>The template of the present model. Setting another one replaces the model on this device only.</summary>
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

    /// <summary>
    /// The name of the model's template. Setting it on the server also changes the model on all clients. An empty name removes a
    /// model that was chosen by name, and keeps any other.
    /// </summary>
    public string prefabRenderResources
    {
        get => m_PrefabRenderResources;
        set => m_PrefabRenderResources.Change(value);
    }

    /// <summary>
    /// Raised while a model is being removed. The model may be back in its pool already, but <see cref="render"/> still returns
    /// it.
    /// </summary>
    public event Action? onUnspawRender;

    /// <summary>Removes a model that was chosen by <see cref="prefabRenderResources"/>.</summary>
    public void UnloadResources()
    {
        if (!m_LoadPrefabResurces)
            return;
        m_LoadPrefabResurces = false;
        prefabRender = null;
    }

    /// <summary>
    /// Returns the model to the pool if it came from there. A model that was created with the object stays for the next use.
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

    /// <summary>
    /// Called for every new model. Derived classes connect the model's parts here, and call the base method first.
    /// </summary>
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
        // The name may come from another machine, so only the game's own models are accepted.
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
        // The model may come from the pool with the decals and camouflage of its last owner.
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
            : template.Make(parent);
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
