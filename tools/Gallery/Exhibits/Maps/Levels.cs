using Ironvale.Combat.Control;
using Ironvale.Engine.UI;
using Ironvale.Gallery.Exhibits.Panels;
using Ironvale.Match;
using Ironvale.Online;

namespace Ironvale.Gallery.Exhibits;

/// <summary>
/// A level of the campaign from above, a moment after its start. Derive one class for each level. The menu shows a picture of 640
/// by 360.
/// </summary>
public abstract class LevelExhibit(string id, float x, float z, float halfHeight = 28) : BattleWithBots
{
    public override string About => $"the level {id}";

    protected override void Begin()
    {
        LobbyManager.Instance!.CreateSinglePlayerGame(GameSettings.Instance!.singlePlayerMapList.FindByName(id)!);
        LobbyManager.Instance.startSinglePlay("");
    }

    protected override void Continue()
    {
        foreach (var canvas in Scenes.FindAll<Canvas>())
            canvas.Object.Active = false;
        var view = Scenes.FindFirst<CameraControl>()!;
        view.Enabled = false;
        view.Position = new Vector3(x, 0, z);
        view.mainCamera!.HalfHeight = halfHeight;
    }
}

public sealed class LevelFirstLight() : LevelExhibit("FIRST_LIGHT", 2, -40, 17);

public sealed class LevelHarvestRoad() : LevelExhibit("HARVEST_ROAD", 36, -26, 18);

public sealed class LevelFerryman() : LevelExhibit("FERRYMAN", -12, -24, 19);

public sealed class LevelRunawayOre() : LevelExhibit("RUNAWAY_ORE", -34, 16, 18);

public sealed class LevelDryWells() : LevelExhibit("DRY_WELLS", 26, 2, 22);

public sealed class LevelDepotNine() : LevelExhibit("DEPOT_NINE", -30, 8, 18);

public sealed class LevelThinIce() : LevelExhibit("THIN_ICE", -30, 4, 26);

public sealed class LevelRadioSilence() : LevelExhibit("RADIO_SILENCE", 36, 24, 22);

public sealed class LevelWhiteWolf() : LevelExhibit("WHITE_WOLF", 8, -36, 19);

public sealed class LevelPayday() : LevelExhibit("PAYDAY", -8, 30, 22);

public sealed class LevelNightTrain() : LevelExhibit("NIGHT_TRAIN", -30, 40, 20);

public sealed class LevelTheWorks() : LevelExhibit("THE_WORKS", 24, -24, 26);
