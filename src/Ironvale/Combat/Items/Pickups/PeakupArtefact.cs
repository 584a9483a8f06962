using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Profile;
using Ironvale.UI.Hud;

namespace Ironvale.Combat.Items;

/// <summary>
/// A pick-up that looks like a piece of equipment, such as a mine. When a vehicle takes the pick-up, the equipment is placed on
/// the map and belongs to the vehicle.
/// </summary>
public sealed class PeakupArtefact : PeakupObject
{
    private readonly Synced<ArtefactType> m_ArtefactType;
    private ArtefactType m_artefactTypeApplied;

    public PeakupArtefact() => m_ArtefactType = NewState().Field(1, changed: (Action<ArtefactType>)SetArtefactType);

    public ArtefactType artefactType { get => m_ArtefactType; set => m_ArtefactType.Change(value); }

    /// <summary>The kind of equipment in the pick-up if <see cref="artefactType"/> isn't set.</summary>
    public ArtefactType usualType { get; set; }

    /// <summary>The template of the sign that tells the player what was placed.</summary>
    public Template? m_Sign { get; set; }

    private ArtefactDefinition Definition => ArtefactLibrary.DefinitionOf(m_ArtefactType);

    protected override void OnCreated()
    {
        base.OnCreated();
        if (m_ArtefactType == ArtefactType.none)
            m_ArtefactType.SetQuietly(usualType);
    }

    protected override void OnStartClientOrServer()
    {
        base.OnStartClientOrServer();
        if (m_artefactTypeApplied != m_ArtefactType)
            SetArtefactType(m_ArtefactType);
    }

    protected override bool Grant(SceneObject to)
    {
        if (to.Get<PlayerIdentity>() is { IsLocalPlayer: true } player)
        {
            if (ServersWord.CanHaveFoundEquipment())
                PlayerDataManager.Instance?.ReportDeed(player.m_UserID, Deed.PickUpEquipment);
            if (m_Sign is not null)
                FloatingSign.Show(m_Sign, FindPlace(to).At, Phrase.Of($"Placed.{artefactType}"));
        }
        if (!NetServer.IsActive)
            return false;
        // Equipment without a network identity can't be shown to clients.
        if (Pool.Find(Util.k_Pool) is { } pool && Definition.GameObjectPrefab is { } template
            && template.Original.Get<NetObject>() is not null)
            NetServer.Spawn(Make(pool, template, to));
        return true;
    }

    private SceneObject Make(Pool pool, Template template, SceneObject owner)
    {
        var (at, turned) = FindPlace(owner);
        var artefact = pool.Take(template, at, turned);
        artefact.Get<artefactUnit>()?.artefactType = m_ArtefactType;
        artefact.Get<IOwner>()?.SetLeader(owner);
        return artefact;
    }

    /// <summary>
    /// Finds a place behind the vehicle, so that the equipment doesn't appear inside the tank that has taken it.
    /// </summary>
    private (Vector3 At, Quaternion? Turned) FindPlace(SceneObject owner) => owner.Get<LandVehicle>() is { } vehicle
        && LandVehicle.ReturnLaunchPosition(vehicle, out var at, out var turned, Definition.GameObjectPrefab)
            ? (at, turned)
            : (Position, null);

    private void SetArtefactType(ArtefactType pType)
    {
        m_ArtefactType.Value = pType;
        m_artefactTypeApplied = pType;
        prefabRender = Definition.displayPrefab;
    }
}
