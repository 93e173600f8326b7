using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Checks the texts of all layouts: every key has one, and the longest translation fits into its place.</summary>
internal sealed class LayoutTextStep : IAssetStep
{
    /// <summary>What the game's smallest letters still make fit, with a little for rounding.</summary>
    private const float Room = 1.36f;

    /// <summary>After the layouts and the text tables are read.</summary>
    public int Order => 60;

    public void Run(Build build)
    {
        if (!build.Tables.ContainsKey(nameof(STAGE_TABLE))) return;
        RectTransform stage = SceneObject.Loose("stage", new RectTransform(), 0, true).Rect!;
        stage.SizeDelta = new Vector2(1920, 1080);
        foreach (string name in Layouts.Names)
        {
            if (Layouts.Find(name) is not { } layout) continue;
            stage.Adopt(layout.Transform);
            foreach (Text text in layout.GetAllBelow<Text>(includeOff: true))
                if (text.Key.Length == 0) continue;
                else if (!build.Texts.TryGetValue(text.Key, out LOCALIZATION_TABLE? row)) build.Fault($"layout {name}: {text.SceneObject.Name}: there is no text {text.Key}");
                else if (text.Overflow == Overflow.Shrink && !text.BestFit) CheckWidth(build, name, text, row);
        }
    }

    private static void CheckWidth(Build build, string layout, Text text, LOCALIZATION_TABLE row)
    {
        float room = text.RectTransform.Rect.Width;
        if (room <= 0) return;                                   // grows with its text
        string longest = "";
        float width = 0;
        foreach (string t in new[] { row.w_ENG, row.w_JP, row.w_CHT, row.w_CHS, row.w_KR, row.w_THA, row.w_FR, row.w_DE, row.w_RU, row.w_ES, row.w_PT })
        {
            float own = TextLayout.Of(new(t ?? "", text.Style, Color.White, 0, TextAlign.Left, text.Rich, 0)).Width;
            if (own > width) (width, longest) = (own, t!);
        }
        if (width > room * Room) build.Fault($"layout {layout}: {text.SceneObject.Transform.Parent?.SceneObject.Name}/{text.SceneObject.Name}: \"{longest}\" ({text.Key}) takes {width:0} points and has {room:0}");
    }
}
