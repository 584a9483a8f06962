using Ironvale.Engine.Multiplayer;

namespace Ironvale.Combat.Items;

/// <summary>Holds an artefact that goes into action for whoever takes it.</summary>
public sealed partial class PeakupArtefact : PeakupObject
{
    private readonly Synced<ArtefactType> m_ArtefactType;

    public PeakupArtefact() => m_ArtefactType = NewState().Field(1, changed: (Action<ArtefactType>)SetArtefactType);

    public ArtefactType artefactType { get => m_ArtefactType; set => m_ArtefactType.Change(value); }

    private void SetArtefactType(ArtefactType pType) => throw new NotImplementedException();
}
