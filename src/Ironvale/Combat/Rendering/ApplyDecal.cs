using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Rendering;

/// <summary>Shows on a vehicle's model what its player has chosen: stickers and camouflage; and how worn it is.</summary>
public sealed partial class ApplyDecal : Component
{
    private string? m_DecalIDStr;
    private List<Decal>? m_DecalInstantes;

    /// <summary>An object with a <see cref="Decal"/> that knows the atlas of all stickers.</summary>
    public Template? m_PrefabDecal { get; set; }

    /// <summary>Where stickers can be.</summary>
    public List<DecalPosition> m_DecalPosition { get; set; } = [];

    /// <summary>What is shown now; null for nothing.</summary>
    public DecalItem?[]? decalId { get; private set; }

    /// <summary>As good as new and with the model's own paint, for its next owner.</summary>
    public void SetDefaults()
    {
        applyDecal((string?)null);
        applySkinComo(null);
        durability(100);
        for (var i = 0; i < m_Paints.Length; i++)
            skinComoVehicle[i].render.Paint = m_Paints[i];
    }

    /// <param name="pDecalID">Names with semicolons between. The badge of a rank may be among them.</param>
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
        // The catalogue's items outlive the vehicle, and would hold on to it.
        foreach (var item in decalId ?? [])
            item?.instanceDecal.RemoveAll(static decal => !decal.IsAlive());
    }

    /// <summary>Each place gets the first sticker that fits there; wear goes everywhere.</summary>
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
        // Some cameras see the model's layer alone.
        placed.Layer = Object.Layer;
        var decal = placed.Require<Decal>();
        decal.Onto = Object;
        decal.Select(item.itemName);
        decal.BakeLate();
        item.instanceDecal.Add(decal);
        made.Add(decal);
    }
}
