using Ironvale.Engine.Multiplayer;
using Ironvale.Net;

namespace Ironvale.Combat.Items;

/// <summary>Makes its object an artefact of some kind: gives the other components what the kind's definition says.</summary>
public sealed partial class artefactUnit : KvoNetworkBehaviour
{
    private readonly Synced<ArtefactType> m_artefactType;
    private readonly Synced<bool> m_AutoBySlot;

    public artefactUnit()
    {
        var state = NewState();
        m_artefactType = state.Field(1, changed: (Action<ArtefactType>)SetArtefactType);
        m_AutoBySlot = state.Field<bool>(2);
    }

    /// <summary>Every artefact of this process, those in the pool too.</summary>
    public static List<artefactUnit> s_List { get; } = [];

    public ArtefactType artefactType { get => m_artefactType; set => m_artefactType.Change(value); }

    /// <summary>Whether it belongs to an item that its owner has equipped.</summary>
    public bool autoBySlot { get => m_AutoBySlot; set => m_AutoBySlot.Value = value; }

    /// <summary>Notes it among what its owner's equipped items have made, once the owner is known.</summary>
    public void autoInsertOnwerRef() => throw new NotImplementedException();

    private void SetArtefactType(ArtefactType pType) => throw new NotImplementedException();
}
