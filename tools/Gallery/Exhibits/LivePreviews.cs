using Ironvale.Engine.UI;
using Ironvale.Gallery.Exhibits.Diorama;

namespace Ironvale.Gallery.Exhibits;

public sealed class LivePreviews : Exhibit
{
    private static readonly (string Name, string About, int Paint, float Fire, float Armour, float Speed)[] Tanks =
    [
        ("Falke Mk II", "Leichter Panzer · Stufe 4", 0x4F86C6, 0.45f, 0.35f, 0.9f),
        ("Огонёк", "Тяжёлый танк · уровень 7", 0xD9604A, 0.85f, 0.9f, 0.35f),
        ("Onça Parda", "Caça-tanques · nível 5", 0x70A054, 0.7f, 0.55f, 0.6f),
    ];

    public override string About => "a garage menu with three turning tanks, each drawn by a camera of its own";

    public override void Show()
    {
        MenuKeys.Bind();
        var canvas = Ui.MakeCanvas();
        canvas.AddPanel("Backdrop", Theme.Backdrop);
        ShowTopBar(canvas);
        var cards = canvas.AddRow("Tanks", 20);
        cards.Rect.Fill(new Edges(40, 88, 40, 120));
        for (var i = 0; i < Tanks.Length; i++)
            ShowTank(cards.Rect, i);
        ShowButtons(canvas);
    }

    private static void ShowTopBar(UiRect canvas)
    {
        var bar = canvas.AddRow("Top bar", 12, new Edges(40, 10));
        bar.Object.Add<Panel>().Style = new PanelStyle(Color.White.WithAlpha(0.09f), Color.White.WithAlpha(0.04f));
        bar.Rect.AnchorMin = new Vector2(0, 1);
        bar.Rect.OffsetMin = new Vector2(0, -64);
        bar.Rect.AddIcon("Icon", Icons.Crosshairs, 26, Theme.Accent);
        bar.Rect.AddLabel("Title", "GARAGE", Theme.Title).Rect.Growing();
        AddPurse(bar.Rect, Icons.Coins, "12 480", Theme.Accent);
        AddPurse(bar.Rect, Icons.Gem, "365", Theme.Gem);
    }

    private static void AddPurse(UiRect bar, string icon, string amount, Color colour)
    {
        var purse = bar.AddRow("Purse", 10, new Edges(16, 6));
        purse.Object.Add<Panel>().Style = Theme.Well with { Radius = 18 };
        purse.Rect.AtLeast(130, 0);
        purse.Rect.AddIcon("Icon", icon, 17, colour);
        purse.Rect.AddLabel("Amount", amount, Theme.Heading with { Size = 18 });
    }

    private static void ShowTank(UiRect row, int number)
    {
        var tank = Tanks[number];
        var card = row.AddColumn(tank.Name, 6, new Edges(22, 16, 22, 20));
        card.Object.Add<Panel>().Style = number == 1 ? Theme.ChosenCard : Theme.Card;
        card.Rect.Growing();
        var stage = card.Rect.Add("Stage").Growing();
        var shadow = stage.AddPanel("Shadow", new PanelStyle(Color.Clear)
        {
            Shadow = Color.Black.WithAlpha(0.55f),
            ShadowSize = 70,
        });
        shadow.Rect.At(Align.Centre, 0, -66, 210, 30);
        var picture = stage.AddImage("Preview");
        picture.Object.Add(new Preview { Number = number, Paint = Color.FromRgb(tank.Paint) });
        card.Rect.AddLabel("Name", tank.Name, Theme.Title with { Size = 25 });
        card.Rect.AddLabel("About", tank.About, Theme.Body with { Size = 14 });
        card.Rect.Add("Gap").Height = 4;
        AddStat(card.Rect, Icons.Bomb, "Firepower", tank.Fire);
        AddStat(card.Rect, Icons.Shield, "Armour", tank.Armour);
        AddStat(card.Rect, Icons.Gauge, "Speed", tank.Speed);
    }

    private static void AddStat(UiRect card, string icon, string name, float value)
    {
        var row = card.AddRow(name, 10);
        row.Stretches = false;
        row.Align = Align.Left;
        row.Rect.AddIcon("Icon", icon, 14, Theme.FaintText).Rect.AtLeast(20, 0);
        row.Rect.AddLabel("Name", name, Theme.Body with { Size = 14 }).Rect.AtLeast(92, 0);
        row.Rect.AddBar("Value", value: value).Rect.Growing();
    }

    private static void ShowButtons(UiRect canvas)
    {
        var row = canvas.AddRow("Buttons", 16);
        row.Rect.AnchorMax = new Vector2(1, 0);
        row.Rect.OffsetMin = new Vector2(40, 36);
        row.Rect.OffsetMax = new Vector2(-40, 90);
        row.Rect.AddButton("Back", "Back", Theme.SteelButton, Icons.Back);
        row.Rect.AddButton("Upgrades", "Upgrades", Theme.SteelButton, Icons.Wrench);
        row.Rect.AddButton("Paint", "Paint", Theme.SteelButton, Icons.Brush);
        row.Rect.Add("Gap").Growing();
        row.Rect.AddButton("Battle", "BATTLE!", Theme.AccentButton, Icons.Play).Rect.AtLeast(240, 0);
    }

    /// <summary>A tank far below the scene, which turns before a camera that draws it into the picture on this object.</summary>
    private sealed class Preview : Component
    {
        private readonly RenderTexture texture = new("preview", 16, 16);
        private SceneObject tank = null!;
        private Image image = null!;

        public int Number { get; set; }

        public Color Paint { get; set; }

        protected override void OnCreated()
        {
            image = Object.Require<Image>();
            var place = new Vector3(0, -100 * (Number + 1), -200);
            tank = ToyTank.Place(new HeightField(4, 4, 2, (_, _) => 0), 0, 0, 0, 25, Paint);
            tank.Position = place;
            var camera = new SceneObject("Preview camera").Add<Camera>();
            camera.Target = texture;
            camera.HalfHeight = 1.7f;
            camera.Background = Color.Clear;
            camera.Far = 40;
            camera.Lighting.Sky = new Color(0.5f, 0.58f, 0.72f);
            var turned = Rotations.FromEuler(22, 0, 0);
            camera.Object.SetPose(place + new Vector3(0, 0.62f, 0) + Vector3.Transform(new Vector3(0, 0, -15), turned), turned);
        }

        protected override void OnFrame()
        {
            tank.Rotation = Rotations.FromEuler(0, 222 - Number * 34 - (float)Clock.GameTime * 20, 0);
            var area = image.Rect.ScreenArea;
            texture.Resize((int)area.Width, (int)area.Height);
            image.Texture = texture;
        }
    }
}
