using Ironvale.Combat.Control;
using Ironvale.Engine.Physics;
using Ironvale.Engine.UI;
using Ironvale.Foundation;
using Ironvale.Gallery.Exhibits.Panels;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Online;

namespace Ironvale.Gallery.Exhibits;

/// <summary>
/// A level of the campaign from above, a moment after its start. Derive one class for each level. The menu shows a picture of 640
/// by 360.
/// </summary>
/// <param name="id">The level.</param>
/// <param name="x">The middle of the picture.</param>
/// <param name="z">The middle of the picture.</param>
/// <param name="halfHeight">Half the height of the picture, in metres.</param>
/// <param name="player">The place of the player's tank, and the degrees by which it is turned; null for where the level begins.</param>
public abstract class LevelExhibit(string id, float x, float z, float halfHeight, (float X, float Z, float Turn)? player = null)
    : BattleWithBots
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
        foreach (var mark in MissionMark.s_List.ToArray())
            mark.Object.Active = false;
        if (player is var (right, ahead, turn))
        {
            var tank = GameManager.OwnTank!.m_Instance;
            Probe.Ray(new Vector3(right, 40, ahead), -Vector3.UnitY, 80, GameLayers.Scenery, out var ground, triggers: false);
            tank.Position = ground.Point + 0.3f * Vector3.UnitY;
            tank.Rotation = Rotations.FromEuler(0, turn, 0);
        }
        var view = Scenes.FindFirst<CameraControl>()!;
        view.Enabled = false;
        view.Position = new Vector3(x, 0, z);
        view.mainCamera!.HalfHeight = halfHeight;
    }
}

public sealed class LevelFirstLight() : LevelExhibit("FIRST_LIGHT", 4.5f, -38, 13, (3.6f, -44.7f, 17));

public sealed class LevelHarvestRoad() : LevelExhibit("HARVEST_ROAD", 37.7f, -27, 13, (31.9f, -19.5f, 150));

public sealed class LevelFerryman() : LevelExhibit("FERRYMAN", -18.7f, -23, 13, (-13.7f, -33.7f, 304));

public sealed class LevelRunawayOre() : LevelExhibit("RUNAWAY_ORE", -29, 12.6f, 13, (-33, 10.4f, 124));

public sealed class LevelDryWells() : LevelExhibit("DRY_WELLS", 36, -4.7f, 13, (29.3f, -3.8f, 97));

public sealed class LevelDepotNine() : LevelExhibit("DEPOT_NINE", -31.7f, 9, 12, (-30, 4.4f, 330));

public sealed class LevelThinIce() : LevelExhibit("THIN_ICE", -29, 5.7f, 14, (-22.5f, -1, 304));

public sealed class LevelRadioSilence() : LevelExhibit("RADIO_SILENCE", 38, 36, 10.5f, (33, 28, 60));

public sealed class LevelWhiteWolf() : LevelExhibit("WHITE_WOLF", 5.8f, -39.3f, 13, (-0.3f, -37.6f, 124));

public sealed class LevelPayday() : LevelExhibit("PAYDAY", 15.3f, 28.8f, 13, (8, 29, 97));

public sealed class LevelNightTrain() : LevelExhibit("NIGHT_TRAIN", -28, 24, 13, (-37, 26, 100));

public sealed class LevelTheWorks() : LevelExhibit("THE_WORKS", 25.7f, -18, 15, (11.2f, -17.9f, 60));
