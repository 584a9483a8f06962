using Ironvale.Combat.Items;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>
/// Everything that players can own, read from the files in "Content/Catalogue". The tables of upgrades and boosters get that of
/// equipment as a parameter, because <see cref="ArtefactLibrary"/> can't be used until the scene is built.
/// </summary>
public sealed class GameCatalogue
{
    private readonly ArtefactDefinitionList artefacts = ArtefactEntry.ReadAll();

    private GameCatalogue()
    {
        Vehicles = VehicleEntry.ReadAll();
        Upgrades = FamilyEntry.ReadAll(artefacts);
        Boosters = BoosterEntry.ReadAll(artefacts);
        Paints = PaintEntry.ReadAll();
        Stickers = StickerEntry.ReadAll();
    }

    public TankLibraryList Vehicles { get; }

    public NonConsumableList Upgrades { get; }

    public ConsumableList Boosters { get; }

    public SkinList Paints { get; }

    public DecalList Stickers { get; }

    /// <summary>
    /// Adds the catalogue's components to an object that survives scene changes. That object must already have a
    /// TimeEventManager, and must get its PlayerDataManager only afterwards.
    /// </summary>
    public static GameCatalogue Place(SceneObject services)
    {
        var all = new GameCatalogue();
        services.Add(new TankLibrary { tankDefinitions = all.Vehicles });
        services.Add(new ArtefactLibrary { m_artefactDefinitions = all.artefacts });
        services.Add(new UpgradeLibrary
        {
            m_nonConsumableList = all.Upgrades,
            m_ConsumableList = all.Boosters,
            m_SkinList = all.Paints,
            m_DecalList = all.Stickers,
            m_patents = RankBadges.All,
        });
        return all;
    }
}
