using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Rendering;

/// <summary>Shows on a vehicle's model which decals and camouflage the player has chosen, and how worn the vehicle is.</summary>
public sealed partial class ApplyDecal : Component
{
    private string? m_DecalIDStr;
    private List<Decal>? m_DecalInstantes;

    /// <summary>The template of a decal. Its <see cref="Decal"/> uses the texture that contains all decals.</summary>
    public Template? m_PrefabDecal { get; set; }

    /// <summary>The places where decals can be.</summary>
    public List<DecalPosition> m_DecalPosition { get; set; } = [];

    /// <summary>The decals that were chosen last; null for none. Some may have no place on the model.</summary>
    public DecalItem?[]? decalId { get; private set; }

    /// <summary>Removes the decals, the chosen camouflage and the signs of wear, for the model's next owner.</summary>
    public void SetDefaults()
    {
        applyDecal((string?)null);
        applySkinComo(null);
        durability(GameConsts.k_maxDurability);
        for (var i = 0; i < m_Paints.Length; i++)
            skinComoVehicle[i].render.Paint = m_Paints[i];
    }

    /// <param name="pDecalID">The ids of the decals, with semicolons between. The badge of a rank can be among them.</param>
    public void applyDecal(string? pDecalID)
    {
        pDecalID = pDecalID?.Trim(';', ' ');
        if (decalId is not null && pDecalID == m_DecalIDStr)
            return;
        m_DecalIDStr = pDecalID;
        applyDecal(string.IsNullOrEmpty(pDecalID) ? null : [.. pDecalID.Split(';').Select(FindItem)]);
    }

    public void applyDecal(DecalItem?[]? pItems)
    {
        if (pItems == decalId)
            return;
        ClearDecalInst();
        decalId = pItems;
        if (pItems is not null && m_DecalPosition.Count > 0)
            m_DecalInstantes = AlocInstances(pItems);
    }

    protected override void OnEnabled()
    {
        foreach (var decal in m_DecalInstantes ?? [])
        {
            if (!decal.IsBaked)
                decal.BakeLate();
        }
    }

    protected override void OnDestroyed() => ClearDecalInst();

    private static DecalItem? FindItem(string name) => UpgradeLibrary.isPatentDecal(name)
        ? new DecalItem { itemName = name, decalType = DecalType.Patent }
        : UpgradeLibrary.DecalList.familyList.FirstOrDefault()?.m_itemList.FirstOrDefault(item => item.itemName == name);

    private void ClearDecalInst()
    {
        foreach (var decal in m_DecalInstantes ?? [])
            decal.Object.Destroy();
        m_DecalInstantes = null;
        // The catalogue's items exist longer than the vehicle, and would keep its decals in memory.
        foreach (var item in decalId ?? [])
            item?.instanceDecal.RemoveAll(static decal => !decal.IsAlive());
    }

    /// <summary>
    /// Creates the decals. Each place gets the first one that fits there; a decal that shows wear covers the whole model.
    /// </summary>
    private List<Decal> AlocInstances(DecalItem?[] items)
    {
        var made = new List<Decal>();
        var isWorn = false;
        foreach (var place in m_DecalPosition)
        {
            foreach (var item in items)
            {
                if (item is null)
                    continue;
                if (item.decalType == DecalType.Durability)
                {
                    if (!isWorn)
                        Wear(item, made);
                    isWorn = true;
                }
                else if ((item.decalType & place.m_maskDecal) == item.decalType && IsFree(place.m_decalPosition))
                {
                    var node = place.m_decalPosition;
                    Project(item, node, node.Position, node.Rotation, Vector3.One, made);
                }
            }
        }
        return made;
    }

    private static bool IsFree(SceneObject place) =>
        place.Active && !place.Children.Any(static child => child.Get<Decal>() is not null);

    private void Project(DecalItem item, SceneObject parent, Vector3 at, Quaternion turned, Vector3 scale, List<Decal> made)
    {
        if (m_PrefabDecal?.Place(at, turned, parent) is not { } placed)
            return;
        placed.LocalScale = scale;
        // Some cameras only show the model's layer.
        placed.Layer = Object.Layer;
        var decal = placed.Require<Decal>();
        decal.Onto = Object;
        decal.Select(item.itemName);
        decal.BakeLate();
        item.instanceDecal.Add(decal);
        made.Add(decal);
    }
}
