using System.Globalization;
using Varno.Game.Tutorial;

namespace Varno.Battle;

/// <summary>Pictures that a stage's script puts beside the fight, each a layout of its own. A script closes them by name and number.</summary>
public sealed class StageArt : Component
{
    /// <summary>Its text tells which picture, what Tiri says beside it, whether the fight waits for a tap, and the element from which its place is counted.</summary>
    internal void Show(StageCtrlInsTruction step, Action over)
    {
        string[] what = step.sMsg.Split(',');
        string name = what[0], bundle = AssetBundleScriptableObject.Instance.m_uiPath + name;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(bundle, name, template =>
        {
            if (!Exists(this)) return;
            if ((template ?? Layouts.Find(name)) is not { } found)
            {
                Log.Error($"there is no picture {name} for the stage");
                over();
                return;
            }
            SceneObject shown = found.Copy(Transform);
            shown.Name = Called(name, (int)MathF.Round(step.fTime));
            shown.Rect!.LocalPosition = new(Place(new(step.nParam1, step.nParam2), what.ElementAtOrDefault(3) ?? ""), 0);
            if (int.TryParse(what.ElementAtOrDefault(1), NumberStyles.None, CultureInfo.InvariantCulture, out int words) && words != 0)
                TutorialUI.CheckStageTutorialID(words, shown.Rect, what.ElementAtOrDefault(2) == "1", () => over());
            else over();
        }, AssetsBundleManager.AssetKeepMode.KEEP_IN_SCENE);
    }

    internal void Close(string name, int number)
    {
        if (Transform.Find(Called(name, number)) is { } shown) Remove(shown.SceneObject);
    }

    /// <summary>The stage is won, and nothing stands before that.</summary>
    internal void Clear()
    {
        for (int i = Transform.ChildCount - 1; i >= 0; i--) Remove(Transform.Child(i).SceneObject);
    }

    /// <summary>The picture to which a part belongs, with Tiri's words.</summary>
    internal static SceneObject Whole(Component part)
    {
        Transform at = part.Transform;
        while (at.Parent is { } above && above.SceneObject.Get<StageArt>() is null) at = above;
        return at.SceneObject;
    }

    private static string Called(string name, int number) => name + number.ToString(CultureInfo.InvariantCulture);

    /// <summary>Places are meant for the usual canvas, from its middle. On a larger one they keep their distance to the lower edge.</summary>
    private Vector2 Place(Vector2 at, string anchor)
    {
        if (anchor.Length > 0)
        {
            if (UIManager.Instance.CanvasUI.FindDeep(anchor) is not RectTransform element) return at;
            Vector3 middle = Transform.ToLocal(element.ToWorld(new(element.Rect.Center, 0)));
            return at + new Vector2(middle.X, middle.Y);
        }
        return at - new Vector2(0, (UIManager.Instance.CanvasSize.Y - UiSpace.Reference.Y) / 2);
    }
}
