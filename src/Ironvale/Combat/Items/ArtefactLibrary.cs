using Ironvale.Engine.Multiplayer;
using Ironvale.Net;

namespace Ironvale.Combat.Items;

/// <summary>Knows every kind of artefact, makes and removes their instances for their owners, and limits how many one can have.</summary>
public sealed partial class ArtefactLibrary : PersistentSingleton<ArtefactLibrary>
{
    /// <summary>Stands for a kind that has no definition.</summary>
    public static readonly ArtefactDefinition s_BlankArtefactDefinition = new();

    /// <summary>-1 for a kind without definition.</summary>
    public int GetIndexForId(ArtefactType pId) => throw new NotImplementedException();

    /// <summary>The blank definition for a kind that has none.</summary>
    public ArtefactDefinition GetDataForId(ArtefactType pId) => throw new NotImplementedException();

    public ArtefactDefinition GetDataForIndex(int index) => throw new NotImplementedException();

    public int GetNumberOfDefinitions() => throw new NotImplementedException();

    public List<ArtefactDefinition> GetList() => throw new NotImplementedException();

    /// <summary>
    /// The message that asks the server for one instance, finished but not sent.
    /// </summary>
    /// <param name="myItem">With the owner's upgrades applied.</param>
    /// <param name="pPlayerIdentity">Any networked component of the owner.</param>
    public static NetWriter PrepareInstanceOwnerItenArtefact(
        ArtefactDefinition myItem, KvoNetworkBehaviour pPlayerIdentity, Vector3 pPosition, Quaternion pRotation) =>
        throw new NotImplementedException();

    /// <summary>On the server: makes the instances that a message asks for. False if there are none.</summary>
    /// <param name="reader">Stands behind the message's header.</param>
    /// <param name="pOneCount">Whether to make a single one, whatever the message says.</param>
    /// <param name="sender">Whose client asks, who must own the owner; null for the server itself.</param>
    public static bool RemoteInstantiateOwnerItenArtefact(NetReader reader, bool pOneCount, NetConnection? sender) =>
        throw new NotImplementedException();

    /// <summary>What was made for the items that an owner has equipped; null if nothing was, unless a list is to be made.</summary>
    public static List<ArtefactOnwer>? GetAutoCreateInstancesSlot(uint pOnwerNetId, bool pAutoCreate) =>
        throw new NotImplementedException();

    /// <summary>Removes an artefact: on a client by asking the server, on the server at once.</summary>
    public static void RemoveRemoteGameObjcet(SceneObject pGameObject) => throw new NotImplementedException();

    /// <summary>On the server: destroys what an owner has too many of, the least valuable first.</summary>
    public static void CheckCountInstance(SceneObject? pOwner) => throw new NotImplementedException();

    /// <summary>For a new match.</summary>
    public static void ClearListArtefactByOnwer() => throw new NotImplementedException();
}
