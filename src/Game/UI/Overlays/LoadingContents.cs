namespace Varno.Game;

/// <summary>What covers the screen for each kind of loading: a plain sheet, or a page with tips that knows what counts how much.</summary>
internal static class LoadingContents
{
    private static object[]? SharesOf(VarnoSceneManager.LoadingType type) => type switch
    {
        VarnoSceneManager.LoadingType.STAGE => [0.5f, 0f, 0.5f],
        VarnoSceneManager.LoadingType.FULL => [0f, 1f, 0f],
        VarnoSceneManager.LoadingType.TIP or VarnoSceneManager.LoadingType.PVP => [1f, 0f, 0f],
        VarnoSceneManager.LoadingType.PATCH => [0.2f, 0.8f, 0f],
        _ => null,
    };

    public static SceneObject Make(VarnoSceneManager.LoadingType type, Transform parent)
    {
        if (type == VarnoSceneManager.LoadingType.TITLE && Layouts.Find("TitlePicture") is { } picture) return picture.Copy(parent);
        if (SharesOf(type) is not { } shares || Layouts.Create<TiptLoadingUI>("UI_TipLoading", parent) is not { } page)
            return Sheet(parent, Theme.Color(type == VarnoSceneManager.LoadingType.WHITE ? "porcelain" : "night"));
        page.Params = shares;
        return page.SceneObject;
    }

    private static SceneObject Sheet(Transform parent, Color color)
    {
        var sheet = new SceneObject("Sheet", new RectTransform());
        sheet.Transform.SetParent(parent, false);
        sheet.Layer = Layers.Number("UI");
        sheet.Rect!.Stretch();
        var image = sheet.Add<Image>();
        (image.Color, image.RaycastTarget) = (color, true);
        return sheet;
    }
}
