using Ironvale.Combat.Items;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Catalogue;

/// <summary>
/// All that players can own, from the files below "Content/Catalogue". What one table needs of another is passed on: the
/// libraries of a scene don't answer before the whole scene stands.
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
    /// Adds the libraries to an object of the first scene that stays: after the event bus, before the players' data.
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
