using Ironvale.Combat.Shields;
using Ironvale.Content.Items;
using Ironvale.Content.Mines;
using Ironvale.Engine.Physics;
using Ironvale.Foundation;
using Ironvale.Gallery.Exhibits.Diorama;

namespace Ironvale.Gallery.Exhibits;

/// <summary>The items on a battlefield, beside a tank to compare their size.</summary>
public class Items : Exhibit
{
    public override string About => "pick-ups, mines, coins, a shield";

    public override float SecondsBeforePicture => 1.6f;

    public override void Show()
    {
        GameLayers.Define();
        var land = new HeightField(30, 18, 1, (_, _) => 0);
        new SceneObject("Ground").Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Vary(0.04f).Ground(land, (_, _) => Color.FromRgb(0x86B85E)).Build("ground"),
            Material = Material.Ground,
        });
        PickupTemplates.Ammunition.Place(new(-7, 0, 2.2f));
        PickupTemplates.Shield.Place(new(-4, 0, 2.2f));
        SupplyCrate.Template.Place(new(-1.4f, 0, 3.4f)).Require<Body>().IsKinematic = true;
        SupplyCrate.Smoke.Place(new(1, 0, 4.4f)).Require<Body>().IsKinematic = true;
        Template[] mines =
        [
            MineTemplates.TankMine,
            MineTemplates.MineMagnetic,
            MineTemplates.MineSeek,
            MineTemplates.MineProximity,
        ];
        for (var i = 0; i < mines.Length; i++)
            mines[i].Place(new(-7.5f + i * 2.4f, 0, -1.8f));
        CoinShower.Template.Place(new(4.2f, 0.4f, -1.4f));
        var tank = ToyTank.Place(land, 3, 3.2f, 120, 20, Color.FromRgb(0x4E8AD0));
        ShowShield(ShieldBubble.Template.Place(tank.Position + Vector3.UnitY * 0.6f).Require<shield>());

        var camera = new SceneObject("Camera").Add<Camera>();
        camera.HalfHeight = 5;
        camera.Background = Color.FromRgb(0xECE2D0);
        camera.ShowsGroundMarks = true;
        var rotation = Rotations.FromEuler(42, 20, 0);
        camera.Object.SetPose(Vector3.Transform(new Vector3(0, 0.4f, -30), rotation), rotation);
    }

    private static void ShowShield(shield bubble)
    {
        bubble.Object.LocalScale = new(4.6f);
        bubble.maxValue = 40;
        bubble.value = 40;
    }
}
