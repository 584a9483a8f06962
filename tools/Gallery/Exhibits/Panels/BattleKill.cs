using Ironvale.Combat.Control;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Physics;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Online;
using Ironvale.Profile;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>
/// In a battle of all against all, the player has clicked on a friend's damaged tank and destroyed it, and charges the next shot.
/// Bots drive the friends' tanks.
/// </summary>
public class BattleKill : BattleMoments
{
    private const string k_map = "LanternBay";

    private static readonly (string Name, string Vehicle, Color Colour)[] s_friends =
        [("Valentina", "rhino", Color.FromRgb(0xE0481E)), ("Otto", "lynx", Color.FromRgb(0xF0381C))];

    public override float SecondsBeforePicture => 13.25f;

    public override string About => "a tank that the player destroys, the coins for it, and the next shot";

    protected override void Begin()
    {
        PlayerDataManager.Instance!.PlayerName = "Kim";
        LobbyManager.Instance!.PlayAgainstBots(k_map, 0);
        var settings = GameSettings.Instance!;
        settings.SetupMultiPlayer(k_map, settings.currentMatchGame with { MaxSize = s_friends.Length + 1 });
        KvQueueRunner.RunCoroutine(NameFriends());
    }

    protected override void Continue() => KvQueueRunner.RunCoroutine(Fight(Find("Valentina"), Find("Otto")));

    private static TankManager Find(string name) => GameManager.s_Tanks.Find(tank => tank.GetName() == name)!;

    private static IEnumerator<Wait?> NameFriends()
    {
        yield return Wait.Until(static () => GameManager.s_Tanks.Count > s_friends.Length);
        foreach (var (tank, friend) in GameManager.s_Tanks.Where(static tank => tank != Own).Zip(s_friends))
        {
            tank.m_PlayerIdentity!.m_PlayerName.Value = friend.Name;
            tank.m_LandVehicle!.vehicleID = friend.Vehicle;
            tank.m_PlayerIdentity.m_Color.Value = friend.Colour;
        }
        yield return Wait.Until(static () => GameManager.Instance is { state: GameState.Playing });
        for (var kill = 0; kill < 4; kill++)
        {
            Own.IncrementScore();
            PlayerDataManager.Instance!.AddRoundPoints(PlayerDataManager.Instance.CurrentUserID, 400);
            Find("Otto").IncrementScore();
        }
        GameManager.Instance!.rulesProcessor!.RegenerateHUDScoreList();
    }

    private static IEnumerator<Wait?> Fight(TankManager first, TankManager second)
    {
        // At first the friends' tanks stand still, and the second one doesn't fire.
        first.DisableMoviment();
        second.DisableMoviment();
        second.m_Shooting!.Enabled = false;
        yield return Wait.Seconds(0.6);
        Put(Own, 2.7f, -37.2f, 98);
        Put(first, 3.7f, -51.1f, 355);
        Put(second, 14.6f, -49.9f, 294);
        // The battle goes on as if the gun at the nearby guard post had been destroyed earlier.
        foreach (var gun in Scenes.FindAll<mg_stand>())
            Util.RemoveNetworkInstance(gun.Object);
        Own.m_Health!.currentHealth = 0.85f * Own.m_Health.startingHealth;
        first.m_Health!.currentHealth = 5;
        first.m_Health.SetShieldLevel(0);
        second.m_Health!.currentHealth = 0.75f * second.m_Health.startingHealth;
        PaintPlainly(first);
        PaintPlainly(second);
        var view = Scenes.FindFirst<CameraControl>()!;
        view.SetStartPositionAndSize();
        view.Enabled = false;
        // The map's edge lies outside this picture.
        view.Position += 1.9f * view.Object.Up - 2.4f * view.Object.Right;
        // Meanwhile the dust around the tanks settles.
        yield return Wait.Seconds(1.2);
        Click(first.m_Instance.Position);
        yield return Wait.Until(() => !first.IsAlive);
        // The player turns the gun to the next enemy and charges a shot.
        InputFeed.Press(Key.D);
        yield return Wait.Until(() => IsAimedAt(second));
        InputFeed.Release(Key.D);
        InputFeed.Press(Key.Space);
        yield return Wait.Seconds(1);
        second.EnableMoviment();
        second.m_Shooting.Enabled = true;
    }

    /// <summary>Gives the tank one colour, without a camouflage and signs of wear.</summary>
    private static void PaintPlainly(TankManager tank)
    {
        var paint = tank.m_Instance.GetInTree<ApplyDecal>()!;
        paint.applySkinComo("plain");
        paint.durability(100);
    }

    private static bool IsAimedAt(TankManager enemy)
    {
        var gun = Own.m_Instance.Require<Shooting>().GetFireTransform()!;
        var way = Vectors.AlongGround(enemy.m_Instance.Position - Own.m_Instance.Position);
        return Vector3.Dot(way, Vectors.AlongGround(gun.Forward)) > 0.998f;
    }

    private static void Click(Vector3 place)
    {
        var pixel = Camera.Main!.WorldToScreen(place);
        InputFeed.Click(new Vector2(pixel.X, pixel.Y));
    }

    private static void Put(TankManager tank, float x, float z, float turn)
    {
        var at = new Vector3(x, 0, z);
        var ground = Probe.Ray(at + Vector3.UnitY * 9, -Vector3.UnitY, 20, 1 << GameLayers.Ground, out var hit) ? hit.Point : at;
        tank.m_Instance.Position = ground + Vector3.UnitY * 0.3f;
        tank.m_Instance.Rotation = Rotations.FromEuler(0, turn, 0);
        foreach (var track in tank.m_Instance.GetAllInTree<Trail>())
            track.Clear();
    }
}
