using Varno.Game.Controls;

namespace Varno.Game;

/// <summary>Its screen has the picture to itself: what could be pressed before fades away as it comes, and is back when it has gone. Pieces of that would stick out around it.</summary>
public sealed class HasPicture : Component
{
    private CanvasGroup _own = null!;
    private CanvasGroup[] _others = [];

    static HasPicture() => Statics.OnReset(() => Rest = 1);

    /// <summary>How much of everything else is to be seen, from 0 to 1.</summary>
    public static float Rest { get; private set; } = 1;

    private static SceneObject AllScreens => UIManager.Instance.UI_Parent.SceneObject;

    protected override void OnCreated()
    {
        _own = SceneObject.Get<VarnoUIBase>()!.Group;
        _others = [.. AllScreens.GetAllBelow<VarnoUIBase>().Where(static page => page is { IsLock: false } and not EmptyBlockUI).Select(static page => page.Group)];
        if (InputManager.Instance.VirtualPadSystem is { } pad) _others = [.. _others, pad.SceneObject.GetOrAdd<CanvasGroup>()];
        // Words that still go would be read through the new ones. A talk after a talk has them at the same place.
        foreach (HasPicture before in AllScreens.GetAllBelow<HasPicture>())
            if (before.SceneObject.Name != SceneObject.Name && before.SceneObject.Get<VarnoUIBase>() is { HasOpened: true, IsLock: true }) before.SceneObject.Get<Canvas>()!.ComponentEnabled = false;
    }

    protected override void OnFrame() => ShowOthers(AllScreens.GetAllBelow<HasPicture>());

    protected override void OnRemoved()
    {
        ShowOthers(AllScreens.GetAllBelow<HasPicture>().Where(one => one != this));
        _others = [];
    }

    /// <summary>One may come while another still goes.</summary>
    private void ShowOthers(IEnumerable<HasPicture> above)
    {
        Rest = above.Aggregate(1f, static (rest, one) => rest * (1 - one._own.Alpha));
        foreach (CanvasGroup other in _others)
            if (Exists(other)) other.Alpha = Rest;
    }
}
