#pragma warning disable CS0067
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;

namespace Ironvale.Combat.Rendering;

/// <summary>
/// Base of the networked things whose look can change while they exist. The look is a render model, a template of its own
/// with a <see cref="BaseRender"/> on top, which is taken from the pool and given back to it.
/// </summary>
public abstract partial class RenderBase : KvoNetworkBehaviour
{
    protected const uint k_startBitSerialization = 1;

    private readonly Synced<string> m_PrefabRenderResources;

    protected RenderBase()
    {
        var state = NewState();
        m_PrefabRenderResources = state.Field(k_startBitSerialization, changed: (Action<string>)SetPrefabRenderResources, initial: "");
    }

    /// <summary>Below which the model is placed; by default the object itself.</summary>
    public SceneObject? m_PrefabParent { get; set; }

    /// <summary>The model shown now, or null.</summary>
    public BaseRender? render { get; private set; }

    /// <summary>Whether a model is shown and <see cref="OnInitRender"/> has run for it.</summary>
    public bool renderInit { get; private set; }

    /// <summary>Raised while <see cref="render"/> is still the model that is being given back.</summary>
    public event Action? onUnspawRender;

    /// <summary>Runs for every model that is shown: the place to take its named parts. Call the base first.</summary>
    protected virtual void OnInitRender(BaseRender pRenderType) { }

    private void SetPrefabRenderResources(string pValue) => throw new NotImplementedException();
}
