using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Net;
using Ironvale.Profile.Catalogue;
using Ironvale.UI.Hud;

namespace Ironvale.Combat.Weapons;

/// <summary>
/// The equipment that a vehicle carries besides its gun, such as mines, turrets and drones. The client of the player who drives
/// the vehicle keeps the stock; the server creates what is placed.
/// </summary>
public sealed partial class SecondaryWeapon : KvoNetworkBehaviour
{
    private readonly LinkedList<ArtefactDefinition> m_ActiveSecondaryWeapon = [];
    private readonly List<ArtefactCount> m_ListArtefactCount = [];
    private LinkedListNode<ArtefactDefinition>? m_ActiveSecondaryWeaponIDSlot;
    private LandVehicle? m_landVehicle;

    public SecondaryWeapon()
    {
        CallCmdLaucherArtefact = ToServer(0xE91B5F70, CmdLaucherArtefact, channel: 4, longestText: k_HeaderSize + ArtefactLibrary.k_LongestRequest);
        CallCmdLaucherWeapon = ToServer(0x664CFA3E, CmdLaucherWeapon, channel: 4);
        CallRpcPlaySound = ToClients(0x7CCBC735, RpcPlaySound, channel: 1);
    }

    /// <summary>Raised when the player selects a kind, even if it is the same as before.</summary>
    public event Action? onChangeSecondaryWeapon;

    /// <summary>Whether mines are selected, which ammunition boxes replace. They don't replace other equipment.</summary>
    public bool IsMineSelected => m_ActiveSecondaryWeaponIDSlot?.Value.familyType == itemFamily.Mine;

    /// <summary>The kind that comes after the selected one; null if the vehicle doesn't carry several.</summary>
    private ArtefactDefinition? Next => CountSecondaryWeapons() > 1 ? m_ActiveSecondaryWeaponIDSlot?.NextOrFirst().Value : null;

    protected override float SendInterval => 0.2f;

    /// <summary>Returns the number of kinds that can be selected.</summary>
    public int CountSecondaryWeapons() => m_ActiveSecondaryWeapon.Count;

    public void SelectNextSecondaryWeapon() => Select(m_ActiveSecondaryWeaponIDSlot?.NextOrFirst());

    public void SelectPriorSecondaryWeapon() => Select(m_ActiveSecondaryWeaponIDSlot?.PreviousOrLast());

    /// <summary>Selects a kind. Does nothing if the vehicle doesn't carry it.</summary>
    public void SelectSecondaryWeapon(ArtefactType pArtefactType)
    {
        if (IndexOf(pArtefactType) < 0)
            return;
        var node = m_ActiveSecondaryWeaponIDSlot;
        for (var left = CountSecondaryWeapons(); left > 0 && node!.Value.artefactType != pArtefactType; left--)
            node = node.NextOrFirst();
        Select(node);
    }

    /// <summary>
    /// Adds the equipment in the vehicle's slots. For a kind that the vehicle carries already, only the number grows.
    /// </summary>
    public void AddSecondaryWeapon(TankTypeDefinition pVehicle, IReadOnlyList<ArtefactDefinition> pArtefacts)
    {
        foreach (var artefact in pArtefacts)
        {
            var index = IndexOf(artefact.artefactType);
            if (index >= 0)
            {
                var carried = m_ListArtefactCount[index];
                m_ListArtefactCount[index] = carried with { Count = (byte)(carried.Count + artefact.addCount) };
                continue;
            }
            AddStock(artefact, FullStock(pVehicle, artefact));
            m_ActiveSecondaryWeapon.AddLast(artefact);
        }
        FinishChange(pArtefacts.Count);
    }

    /// <summary>Replaces the equipment in the slots. For a kind that stays, the pieces that were used remain used.</summary>
    public void ChangeSecondaryWeapon(TankTypeDefinition pVehicle, IReadOnlyList<ArtefactDefinition> pArtefacts)
    {
        var selected = m_ActiveSecondaryWeaponIDSlot?.Value.artefactType;
        ClearSelection();
        foreach (var artefact in pArtefacts)
        {
            var full = FullStock(pVehicle, artefact);
            var index = IndexOf(artefact.artefactType);
            if (index < 0)
                AddStock(artefact, full);
            else
                m_ListArtefactCount[index] = m_ListArtefactCount[index] with
                {
                    Count = (byte)CountAfterChange(pVehicle, artefact),
                    MaxNum = (byte)full,
                };
            var node = m_ActiveSecondaryWeapon.AddLast(artefact);
            if (artefact.artefactType == selected)
                m_ActiveSecondaryWeaponIDSlot = node;
        }
        FinishChange(pArtefacts.Count);
    }

    /// <summary>
    /// Returns how many pieces of a kind will be left if <see cref="ChangeSecondaryWeapon"/> is called with it.
    /// </summary>
    public int CountAfterChange(TankTypeDefinition pVehicle, ArtefactDefinition pArtefact)
    {
        var carried = GetByTypeSecondaryWeapons(pArtefact.artefactType);
        return Math.Max(0, carried.Count + FullStock(pVehicle, pArtefact) - carried.MaxNum);
    }

    public override void resetInstance()
    {
        base.resetInstance();
        ForgetUsed();
        m_ListArtefactCount.Clear();
    }

    protected override void OnCreated() => m_landVehicle = Object.Get<LandVehicle>();

    protected override void OnStartClientOrServer()
    {
        base.OnStartClientOrServer();
        ClearSelection();
    }

    private static int FullStock(TankTypeDefinition pVehicle, ArtefactDefinition pArtefact)
    {
        var full = pArtefact.addCount + 1;
        foreach (var room in pVehicle.addOnWeapons)
            full += room.familyItem == pArtefact.familyType ? room.addOnCount : 0;
        return full;
    }

    private void Select(LinkedListNode<ArtefactDefinition>? pNode)
    {
        if (pNode is null)
            return;
        m_ActiveSecondaryWeaponIDSlot = pNode;
        NotifiHUDChangeMines();
        onChangeSecondaryWeapon?.Invoke();
    }

    private void ClearSelection()
    {
        m_ActiveSecondaryWeaponIDSlot = null;
        m_ActiveSecondaryWeapon.Clear();
    }

    private void FinishChange(int pChanges)
    {
        m_ActiveSecondaryWeaponIDSlot ??= m_ActiveSecondaryWeapon.First;
        if (pChanges > 0 || m_ActiveSecondaryWeaponIDSlot is null)
            NotifiHUDChangeMines();
    }

    private void NotifiHUDChangeMines()
    {
        if (IsLocalPlayer && HUDPanel.InstanceExists)
        {
            HUDPanel.Instance.UpdateMines(
                Net.LocalPlayerId,
                m_ActiveSecondaryWeaponIDSlot?.Value ?? ArtefactLibrary.s_BlankArtefactDefinition,
                GetItensCount(),
                Next);
        }
    }
}
