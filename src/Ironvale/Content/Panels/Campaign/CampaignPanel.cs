using Ironvale.Content.Maps;
using Ironvale.Content.Panels.Parts;
using Ironvale.Content.Sounds;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Hud;
using Ironvale.UI.Menus;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Campaign;

/// <summary>
/// The island with all levels, and beside it the details of the chosen one. The behaviour is in <see cref="UIPlaySinglePanel"/>.
/// </summary>
internal static class CampaignPanel
{
    private const float PictureHeight = 200;
    private const float ObjectiveTextSize = 15;
    private const int Stars = 4;

    // The island's peaks reach far up, so the map lies a little below the middle of its space.
    private const float Lift = -22;

    // The size of the map in units of the canvas. The map has the same proportions on all screens.
    private static readonly Vector2 MapSize = new(772, 512);

    // The island's picture is larger than the map, because shallow water surrounds the island.
    private static readonly Vector2 PictureSize = new(900, 620);
    private static readonly float Scale = IslandView.Scale(PictureSize.Y);

    public static void Fill(WindowsManager windows)
    {
        IslandPieces.Check([.. ContentFile.ReadList<MapEntry>("Maps/singleplayer.json")
            .Where(static level => level.Enabled).Select(static level => level.Id)]);
        var panel = windows.m_PlaySinglePanel!;
        var frame = new MenuFrame(panel, Phrase.Of("MainPanel.bb_campaign"), Icons.Map);
        var map = frame.Stage.Add("Map").At(Align.Centre, 0, Lift, MapSize.X, MapSize.Y);
        map.Object.Add<UIScaleMap>();
        var picture = map.AddImage("Island");
        picture.TakesPointer = false;
        picture.Rect.At(Align.Centre, 0, 0, PictureSize.X, PictureSize.Y);
        var focus = panel.Object.Get<UISelectOnInput>() ?? panel.Object.Add<UISelectOnInput>();
        var territories = new UISelecteTerritory[Island.Places.Length];
        // Each level is a piece of the island. The pieces at the back are added first, so that a click on a landmark chooses its
        // own piece and not the one behind it.
        foreach (var piece in Enumerable.Range(0, territories.Length).OrderByDescending(static piece => Island.Places[piece].Y))
            territories[piece] = AddTerritory(map, piece, focus);
        Connect(territories);
        var view = panel.Object.Add(new IslandView { Picture = picture, Territories = territories });
        var card = frame.AddCard();
        card.Padding = default;
        var facts = card.Rect.AddColumn("Level", 0);
        facts.Rect.Growing();
        var campaign = new UIPlaySinglePanel
        {
            m_territories = territories,
            m_CanvasGroupAnime = facts.Object.Add<UiGroup>(),
            m_SelectMapSound = InterfaceSounds.Press,
            onShown = view.Show,
            onChosen = view.ShowChoice,
        };
        campaign.m_picture = facts.Rect.AddImage("Picture");
        campaign.m_picture.Rect.AtLeast(0, PictureHeight);
        campaign.m_picture.Radius = Theme.LargeRadius;
        var text = facts.Rect.AddColumn("Facts", 0, new Edges(Theme.Margin, 16, Theme.Margin, 22));
        text.Rect.Growing();
        campaign.m_number = text.Rect.AddLabel("Number", "", new TextLook(FontFace.SemiBold, 13, Theme.Accent));
        campaign.m_title = text.Rect.AddLabel("Name", "", Theme.Title);
        var objectives = text.Rect.AddColumn("Objectives", 8, new Edges(0, 8, 0, 0));
        campaign.m_ObjectiveInstances =
            [.. Enumerable.Range(0, Stars).Select(i => objectives.Rect.AddObjective(i == 0, ObjectiveTextSize))];
        text.Rect.Add("Space").Growing();
        (campaign.m_coins, campaign.m_ObjectiveRewardUI) = RewardTiles.AddTo(text.Rect);
        campaign.m_ButtonContinue = frame.AddMainAction("Continue", Phrase.Of("PlaySinglePanel.bb_start"), Icons.Wrench);
        campaign.m_ButtonContinue.Clicked.Add(campaign.OnClickContinue);
        panel.Object.Add(campaign);
    }

    /// <summary>
    /// Adds a star, the text of the objective that earns it, and a label for the objective's coins, which is hidden at first.
    /// </summary>
    public static ObjectiveUI AddObjective(this UiRect parent, bool isPrimary, float textSize = 16)
    {
        var row = parent.AddRow("Objective", 10);
        row.Align = Align.Left;
        row.Stretches = false;
        row.Rect.AtLeast(0, 24);
        var star = row.Rect.AddImage("Star", StarPicture.Small);
        star.Rect.AtLeast(22, 22);
        var text = row.Rect.AddLabel("Text", "", (isPrimary ? Theme.Strong : Theme.Body) with { Size = textSize });
        text.Wrap = true;
        text.Rect.Growing();
        var coins = row.Rect.AddLabel("Coins", "", Theme.Body with { Colour = Theme.Accent });
        coins.Object.Active = false;
        return row.Object.Add(new ObjectiveUI { m_AchievedImage = star, m_SummaryText = text, m_Coins = coins });
    }

    /// <summary>Adds a reward's picture above its number.</summary>
    public static UIImageText AddReward(this UiRect row)
    {
        var well = row.AddPanel("Reward", Theme.Well);
        well.Rect.AtLeast(92, 92).Growing();
        var image = well.Rect.AddImage("Picture");
        image.KeepsAspect = true;
        image.Rect.Fill(new Edges(10, 6, 10, 30));
        var text = well.Rect.AddLabel("Count", "", Theme.Strong, Align.Bottom);
        text.Rect.Fill(new Edges(4, 0, 4, 8));
        return well.Object.Add(new UIImageText { image = image, text = text });
    }

    private static UISelecteTerritory AddTerritory(UiRect map, int piece, UISelectOnInput focus)
    {
        var territory = map.Add($"Level{piece + 1}");
        var middle = PlaceOver(territory, Island.SeenGround(piece), default);
        var (min, max) = Island.SeenWhole(piece);
        var image = territory.AddImage("Shape", BuildMask(piece, min, max, (max - min) * Scale));
        PlaceOver(image.Rect, (min, max), middle);
        image.HitAlpha = 0.5f;
        var (pin, number) = AddPin(territory);
        AddStars(territory, Island.SeenStars(piece) * Scale - middle);
        return territory.Object.Add(new UISelecteTerritory
        {
            m_MapImage = image,
            m_Pin = pin,
            m_Number = number,
            m_Level = IslandPieces.All[piece].Level,
            m_UISelectOnInput = focus,
            // Left and right follow the order of the levels, and lead nowhere at its ends.
            Navigation = new Navigation(NavigationMode.UpAndDown),
            // These colours are transparent, since the model of the island shows the state of each level. IslandView compares the
            // colours to learn that state.
            m_lock = Color.White.WithAlpha(0),
            m_unlock = Color.Black.WithAlpha(0),
            m_current = Theme.Accent.WithAlpha(0),
        });
    }

    /// <summary>
    /// Lets keys go from land to land. Automatic navigation would miss many of them, because their rectangles overlap.
    /// </summary>
    private static void Connect(UISelecteTerritory[] territories)
    {
        for (var i = 1; i < territories.Length; i++)
        {
            territories[i].m_Previous = territories[i - 1];
            territories[i - 1].m_Next = territories[i];
        }
        foreach (var column in Island.Columns)
        {
            for (var i = 1; i < column.Length; i++)
            {
                territories[column[i]].m_Above = territories[column[i - 1]];
                territories[column[i - 1]].m_Below = territories[column[i]];
            }
        }
    }

    /// <summary>Places a rectangle over a part of the island's picture, and returns the middle of that part.</summary>
    private static Vector2 PlaceOver(UiRect rect, (Vector2 Min, Vector2 Max) part, Vector2 parent)
    {
        var middle = (part.Min + part.Max) / 2 * Scale;
        var size = (part.Max - part.Min) * Scale;
        rect.At(Align.Centre, middle.X - parent.X, middle.Y - parent.Y, size.X, size.Y);
        return middle;
    }

    /// <summary>Builds a mask of the piece and its landmarks, so that a click on a landmark chooses its level.</summary>
    private static Texture BuildMask(int piece, Vector2 min, Vector2 max, Vector2 size) =>
        new($"territory {piece + 1}", (int)size.X / 2, (int)size.Y / 2, painter => painter
            .Fill(Color.White.WithAlpha(0))
            .Triangles(Color.White, Array.ConvertAll(
                Island.SeenTriangles(piece), at => new Vector2(at.X - min.X, max.Y - at.Y) / (max - min))));

    /// <summary>Adds a plate at the front of the piece with a star for each of the level's objectives.</summary>
    private static void AddStars(UiRect territory, Vector2 middle)
    {
        var plate = territory.AddRow("Stars", 3, new Edges(7, 3));
        plate.FitsWidth = true;
        plate.Stretches = false;
        plate.Align = Align.Centre;
        plate.Rect.At(Align.Centre, middle.X, middle.Y, 60, 22);
        plate.Object.Add(new Panel { Style = Theme.Glass with { Radius = 10 }, TakesPointer = false });
        for (var i = 0; i < Stars; i++)
        {
            var star = plate.Rect.AddImage("Star", StarPicture.Small);
            star.TakesPointer = false;
            star.Rect.AtLeast(16, 16);
        }
    }

    /// <summary>Adds a bouncing disc with the level's number.</summary>
    private static (SceneObject Pin, Label Number) AddPin(UiRect territory)
    {
        var pin = territory.AddPanel("Pin", Theme.AccentButton with { Radius = 20 });
        pin.TakesPointer = false;
        pin.Rect.At(Align.Top, 0, -6, 40, 40);
        var number = pin.Rect.AddLabel("Number", "", Theme.Heading with { Colour = Theme.DarkText }, Align.Centre);
        number.Rect.Fill(default);
        pin.Object.Add(new UIAnimeArrow { m_rotate = false });
        return (pin.Object, number);
    }
}
