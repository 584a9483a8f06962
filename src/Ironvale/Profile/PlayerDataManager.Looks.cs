using Ironvale.Profile.Catalogue;

namespace Ironvale.Profile;

// Decals and paint schemes of the player's vehicles. These methods don't save; the callers do.
public sealed partial class PlayerDataManager
{
    private const char k_Separator = ';';

    /// <summary>
    /// The names of a vehicle's decals, separated by semicolons. If <paramref name="pPatentDecal"/> is true and the player owns
    /// the vehicle, the badge of the player's rank is included.
    /// </summary>
    public string SelectedDecal(string pTankId, bool pPatentDecal)
    {
        var decals = GetUnlockedTank(pTankId).selectedDecal;
        return pPatentDecal && IsTankUnlocked(pTankId) ? concatPatentDecal(decals) : decals;
    }

    /// <summary>Adds the badge of the player's rank to a list of decals.</summary>
    public string concatPatentDecal(string pDecals) => UpgradeLibrary.ConcatPatentDecal(pDecals, Level);

    public string GetPatentDecal() => UpgradeLibrary.GetPatentDecalName(Level);

    /// <summary>Adds a decal to an owned vehicle and removes the old decal; an empty name removes none.</summary>
    public void AddDecal(string pTankId, string pDecal, string pOldDecal)
    {
        var decals = SplitDecals(pTankId);
        if (!IsTankUnlocked(pTankId) || decals.Contains(pDecal))
            return;
        decals.Remove(pOldDecal);
        decals.Insert(0, pDecal);
        ChangeDecals(pTankId, decals, pDecal);
    }

    public void RemoveDecal(string pTankId, string pDecal)
    {
        var decals = SplitDecals(pTankId);
        if (decals.Remove(pDecal))
            ChangeDecals(pTankId, decals, pDecal);
    }

    /// <summary>The name of a vehicle's paint scheme; empty for its original paint.</summary>
    public string SelectedSkin(string pTankId) => GetUnlockedTank(pTankId).selectedSkin;

    public void ChangeSkin(string pTankId, string pSkin)
    {
        if (!IsTankUnlocked(pTankId))
            return;
        Current.Change(GetUnlockedTank(pTankId) with { selectedSkin = pSkin });
        onSkinChange?.Invoke(pTankId, pSkin);
    }

    /// <summary>Whether a vehicle has this decal, paint scheme or piece of equipment.</summary>
    public bool IsFitted(string tankId, IItemUpgrade item) => item switch
    {
        DecalItem => SelectedDecal(tankId, pPatentDecal: true).Split(k_Separator).Contains(item.itemName),
        SkinItem => SelectedSkin(tankId) == item.itemName,
        _ => GetSlotsInUse(tankId).Exists(fitted => fitted.itemName == item.itemName),
    };

    private List<string> SplitDecals(string tankId) =>
        [.. GetUnlockedTank(tankId).selectedDecal.Split(k_Separator, StringSplitOptions.RemoveEmptyEntries)];

    private void ChangeDecals(string tankId, List<string> decals, string changed)
    {
        Current.Change(GetUnlockedTank(tankId) with { selectedDecal = string.Join(k_Separator, decals) });
        onDecalChange?.Invoke(tankId, changed);
    }
}
