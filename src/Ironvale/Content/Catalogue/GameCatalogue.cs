using Ironvale.Combat.Items;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>All that players can own, from the files below "Content/Catalogue".</summary>
public static class GameCatalogue
{
    /// <summary>Adds the libraries to an object of the first scene that stays: after the event bus, before the players' data.</summary>
    public static void Place(SceneObject services)
    {
        services.Add(new TankLibrary { tankDefinitions = VehicleEntry.ReadAll() });
        services.Add(new ArtefactLibrary { m_artefactDefinitions = ArtefactEntry.ReadAll() });
        services.Add(new UpgradeLibrary
        {
            m_nonConsumableList = FamilyEntry.ReadAll(),
            m_ConsumableList = BoosterEntry.ReadAll(),
            m_SkinList = PaintEntry.ReadAll(),
            m_DecalList = StickerEntry.ReadAll(),
            m_patents = RankBadges.All,
        });
    }
}
