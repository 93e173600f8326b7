using System.Numerics;

namespace Varno.AssetBuilder;

/// <summary>Checks that every translation of a text fits into its place in a layout, if need be in the game's smallest letters.</summary>
internal sealed class LayoutTextStep : IAssetStep
{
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
                if (build.Texts.TryGetValue(text.Key, out LOCALIZATION_TABLE? row)) CheckFit(build, name, text, row);
        }
    }

    private static void CheckFit(Build build, string layout, Text text, LOCALIZATION_TABLE row)
    {
        if (text.RectTransform.Rect.Width <= 0) return;          // grows with its text
        string own = text.Value;
        foreach (string t in new[] { row.w_ENG, row.w_JP, row.w_CHT, row.w_CHS, row.w_KR, row.w_THA, row.w_FR, row.w_DE, row.w_RU, row.w_ES, row.w_PT })
        {
            text.Value = t;
            if (text.Fits == 0) build.Fault($"layout {layout}: {text.Transform.Parent?.SceneObject.Name}/{text.SceneObject.Name}: \"{t}\" ({text.Key}) doesn't fit into {text.RectTransform.Rect.Width:0} by {text.RectTransform.Rect.Height:0} points");
        }
        text.Value = own;
    }
}
