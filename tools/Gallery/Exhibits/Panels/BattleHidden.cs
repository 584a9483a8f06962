using Ironvale.Engine.Input;
using Ironvale.Foundation;
using Ironvale.Match;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>
/// The player's tank stands behind something high. The player holds the fire key, which makes the shot stronger.
/// </summary>
public sealed class BattleHidden : BattleMoments
{
    public override string About => "the player's tank behind a house, and where its shot would land";

    protected override void Happen(TankManager one, TankManager other)
    {
        var camera = Camera.Main!;
        var wall = new SceneObject("Wall") { Position = Own.m_Instance.Position - (camera.Object.Forward with { Y = 0 }) * 3 };
        wall.Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Plain(0xB4543C).Box(new Vector3(0, 2.2f, 0), new Vector3(9, 4.4f, 1), 0.1f).Build("wall"),
        });
        KvQueueRunner.ExecuteAfterTime(0.25f, static () => InputFeed.Press(Key.Space));
    }
}
