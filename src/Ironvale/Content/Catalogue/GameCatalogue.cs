using Ironvale.Combat.Items;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>All that players can own, from the files below "Content/Catalogue".</summary>
public static class GameCatalogue
{
    /// <summary>Adds the libraries to an object of the first scene that stays: after the event bus, before the players' data.</summary>
    public static void Place(SceneObject services)
    {
        services.Add<TankLibrary>(static library => library.tankDefinitions = VehicleEntry.ReadAll());
        services.Add<ArtefactLibrary>(static library => library.m_artefactDefinitions = ArtefactEntry.ReadAll());
        services.Add<UpgradeLibrary>(static library =>
        {
            library.m_nonConsumableList = FamilyEntry.ReadAll();
            library.m_ConsumableList = BoosterEntry.ReadAll();
            library.m_SkinList = PaintEntry.ReadAll();
            library.m_DecalList = StickerEntry.ReadAll();
            library.m_patents = RankBadges.All;
        });
    }
}
