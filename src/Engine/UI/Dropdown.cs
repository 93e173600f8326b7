using System.Numerics;

namespace Varno.Engine;

/// <summary>Chooses one of several texts from a list that opens below it.</summary>
public sealed class Dropdown : Selectable, IPointerClick
{
    private int _value;
    private SceneObject? _list;

    /// <summary>Raised with the number of the new choice.</summary>
    public UiEvent<int> Changed { get; } = new();
    /// <summary>What there is to choose.</summary>
    [TemplateField] public List<string> Options { get; set; } = [];
    /// <summary>Shows the choice.</summary>
    [TemplateField] public Text? Display { get; set { field = value; Show(); } }
    /// <summary>The list, switched off until it opens.</summary>
    [TemplateField] public SceneObject? Template { get; set; }
    /// <summary>One entry in the list; a text and a button.</summary>
    [TemplateField] public SceneObject? Item { get; set; }

    /// <summary>The number of the choice.</summary>
    [TemplateField]
    public int Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, Math.Max(0, Options.Count - 1));
            if (_value == value) return;
            _value = value;
            Show();
            Changed.Invoke(value);
        }
    }

    /// <summary>Shows the present choice; call it after changing the options.</summary>
    public void Show()
    {
        if (Display is { } d) d.Value = _value < Options.Count ? Options[_value] : "";
    }

    /// <inheritdoc/>
    public void OnPointerClick(PointerEvent e)
    {
        if (!IsInteractable) return;
        if (_list != null) Hide();
        else Open();
    }

    private void Open()
    {
        if (Template is not { } template || Item is not { } item) return;
        _list = template.Copy(template.Transform.Parent);
        _list.IsOn = true;
        SceneObject first = _list.Transform.FindDeep(item.Name)?.SceneObject ?? item;
        first.IsOn = false;
        for (int i = 0; i < Options.Count; i++)
        {
            int choice = i;
            SceneObject entry = first.Copy(first.Transform.Parent);
            entry.IsOn = true;
            if (entry.GetBelow<Text>() is { } text) text.Value = Options[i];
            entry.GetBelow<Button>()?.Clicked.Add(() =>
            {
                Hide();
                Value = choice;
            });
        }
        if (_list.Rect is { } list && SceneObject.GetAbove<Canvas>()?.SceneObject.Rect is { } page) Raise(list, page);
    }

    /// <summary>Brings the open list before everything else on its page, above the control where there is no room below.</summary>
    private void Raise(RectTransform list, RectTransform page)
    {
        Vector2 size = list.Rect.Size;
        Vector3 at = list.Position;
        list.SetParent(page, keepWorld: false);
        (list.AnchorMin, list.AnchorMax, list.SizeDelta) = (new(0.5f), new(0.5f), size);
        list.Position = at;
        if (list.LocalPosition.Y + list.Rect.Y >= page.Rect.Y) return;
        list.Pivot = new(list.Pivot.X, 0);
        list.Position = SceneObject.Rect!.ToWorld(new(SceneObject.Rect.Rect.Center.X, SceneObject.Rect.Rect.Top, 0));
    }

    /// <summary>A press anywhere else closes the list.</summary>
    protected override void OnFrame()
    {
        if (_list is null) return;
        if (UiInput.Selected?.Transform is not { } used || !used.IsBelow(Transform) && !used.IsBelow(_list.Transform)) Hide();
    }

    /// <summary>Closes the list without a choice.</summary>
    public void Hide()
    {
        Remove(_list);
        _list = null;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Hide();
    }
}
