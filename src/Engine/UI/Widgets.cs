using System.Numerics;

namespace Varno.Engine;

/// <summary>Handlers that code adds, beside those of the layout.</summary>
public sealed class UiEvent
{
    public void Add(Action handler) { }
    public void Remove(Action handler) { }
    /// <summary>Removes those that code added, never those of the layout.</summary>
    public void RemoveAll() { }
    public void Invoke() { }
}

/// <inheritdoc cref="UiEvent"/>
public sealed class UiEvent<T>
{
    public void Add(Action<T> handler) { }
    public void Remove(Action<T> handler) { }
    public void RemoveAll() { }
    public void Invoke(T value) { }
}

public enum CanvasSpace { Screen, World }

public sealed class Canvas : Component
{
    [TemplateField] public CanvasSpace Space { get; set; }
    [TemplateField] public int Order { get; set; }
    [TemplateField] public Vector2 Reference { get; set; } = new(1920, 1080);
    [TemplateField] public bool MatchHeight { get; set; } = true;
}

public sealed class CanvasGroup : Component
{
    [TemplateField] public float Alpha { get; set; } = 1;
    [TemplateField] public bool Interactable { get; set; } = true;
    [TemplateField] public bool BlocksRaycasts { get; set; } = true;
    [TemplateField] public bool IgnoreParents { get; set; }
}

/// <summary>Takes the corners that a graphic draws with.</summary>
public sealed class QuadBuffer
{
    public void Quad(Rect at, Rect uv, Color color) { }
    public void Triangle(Vector2 a, Vector2 b, Vector2 c, Color color) { }
}

/// <summary>Whatever the UI draws.</summary>
public abstract class Graphic : Component
{
    [TemplateField] public Color Color { get; set; } = Color.White;
    [TemplateField] public bool RaycastTarget { get; set; } = true;
    [TemplateField] public float HitAlpha { get; set; }
    public Material? Material { get; set; }
    public void MarkDirty() { }
    protected abstract void Build(QuadBuffer quads);
}

public enum ImageKind { Plain, Sliced, Filled }
public enum FillKind { Horizontal, Vertical, Radial }
public enum FillFrom { Left, Right, Bottom, Top }

public sealed class Image : Graphic
{
    [TemplateField] public Sprite? Sprite { get; set; }
    [TemplateField] public ImageKind Kind { get; set; }
    [TemplateField] public FillKind Fill { get; set; }
    [TemplateField] public FillFrom From { get; set; }
    [TemplateField] public float FillAmount { get; set; } = 1;
    public void SetNativeSize() { }
    protected override void Build(QuadBuffer quads) { }
}

public sealed class RawImage : Graphic
{
    [TemplateField] public Texture? Texture { get; set; }
    [TemplateField] public Rect Uv { get; set; } = new(0, 0, 1, 1);
    protected override void Build(QuadBuffer quads) { }
}

/// <summary>Draws nothing and catches the pointer.</summary>
public sealed class HitArea : Graphic { protected override void Build(QuadBuffer quads) { } }

public enum TextAlign { Left, Center, Right }
public enum TextAnchor { Top, Middle, Bottom }
public enum Overflow { Wrap, Overflow, Ellipsis, Shrink }

/// <summary>How a text looks; the theme names these.</summary>
public sealed record TextStyle(float Size, bool Bold = false, bool Lean = false, Color? EdgeColor = null, float EdgeWidth = 0, float LetterSpacing = 0, float LineSpacing = 1);

public sealed class Text : Graphic
{
    [TemplateField] public string Value { get; set; } = "";
    [TemplateField] public TextStyle Style { get; set; } = new(28);
    [TemplateField] public TextAlign Align { get; set; }
    [TemplateField] public TextAnchor Anchor { get; set; } = TextAnchor.Middle;
    [TemplateField] public Overflow Overflow { get; set; }
    [TemplateField] public bool Rich { get; set; } = true;
    [TemplateField] public bool BestFit { get; set; }
    [TemplateField] public int MaxSize { get; set; } = 40;
    public Vector2 PreferredSize => default;
    public IReadOnlyList<Rect> RangeBoxes(int start, int length) => [];
    protected override void Build(QuadBuffer quads) { }
}

public readonly record struct ColorSet(Color Normal, Color Hover, Color Pressed, Color Disabled);

public abstract class Selectable : Component
{
    [TemplateField] public bool Interactable { get; set; } = true;
    [TemplateField] public ColorSet Colors { get; set; }
    [TemplateField] public Graphic? Target { get; set; }
}

public sealed class Button : Selectable { public UiEvent Clicked { get; } = new(); }

public sealed class Toggle : Selectable
{
    [TemplateField] public bool IsOn { get; set; }
    [TemplateField] public ToggleGroup? Group { get; set; }
    [TemplateField] public Graphic? Mark { get; set; }
    public UiEvent<bool> Changed { get; } = new();
}

public sealed class ToggleGroup : Component { [TemplateField] public bool AllowNone { get; set; } }

public sealed class Slider : Selectable
{
    [TemplateField] public float Min { get; set; }
    [TemplateField] public float Max { get; set; } = 1;
    [TemplateField] public float Value { get; set; }
    [TemplateField] public bool Whole { get; set; }
    public UiEvent<float> Changed { get; } = new();
}

public sealed class ScrollBar : Selectable
{
    [TemplateField] public float Value { get; set; }
    [TemplateField] public float Size { get; set; } = 1;
    public UiEvent<float> Changed { get; } = new();
}

public sealed class InputField : Selectable
{
    [TemplateField] public string Value { get; set; } = "";
    [TemplateField] public int Limit { get; set; }
    [TemplateField] public bool Password { get; set; }
    [TemplateField] public bool Lines { get; set; }
    public Func<string, int, char, char>? Validate { get; set; }
    public UiEvent<string> Changed { get; } = new();
    public UiEvent<string> Ended { get; } = new();
    public UiEvent Selected { get; } = new();
    public UiEvent Deselected { get; } = new();
}

public sealed class Dropdown : Selectable
{
    public IList<string> Options { get; } = [];
    [TemplateField] public int Value { get; set; }
    public UiEvent<int> Changed { get; } = new();
}

public enum Movement { Unrestricted, Elastic, Clamped }

public class ScrollView : Component
{
    [TemplateField] public RectTransform? Content { get; set; }
    public Vector2 Normalized { get; set; }
    public Vector2 Velocity { get; set; }
    [TemplateField] public Movement Movement { get; set; } = Movement.Elastic;
    [TemplateField] public bool Horizontal { get; set; }
    [TemplateField] public bool Vertical { get; set; } = true;
    public void Stop() { }
    public UiEvent<Vector2> Changed { get; } = new();
}

/// <summary>A cell that a recycling list fills by index.</summary>
public interface ILoopCell
{
    void ResetStatus();
    void ScrollCellIndex(int index);
    void RefreshCell();
    void BackToPool();
}

/// <summary>Where recycling lists get their cells from.</summary>
public interface ICellPool { SceneObject Take(SceneObject template); }

/// <summary>A list that shows any number of rows with the few cells that fit.</summary>
public sealed class LoopScroll : ScrollView
{
    public static ICellPool? Pool { get; set; }
    public int Total { get; set; }
    public int ItemStart { get; set; }
    public int ItemEnd { get; set; }
    public int PoolSize => 0;
    public float ExtraMargin { get; set; }
    public void Fill(SceneObject cell, int visible, int total, int first = 0) { }
    public void Refill(int first = 0) { }
    public void RefillFromEnd() { }
    public void Refresh() { }
    public void RedrawCells() { }
    public void Clear() { }
    public bool ScrollTo(int row, float speed, Action? done = null) => false;
    public void Snap(bool on, float offset, int row, float speed, Action<RectTransform>? begin, Action<RectTransform>? end) { }
    public void TweenTo(RectTransform cell) { }
}

public enum GridLimit { None, Columns, Rows }

public sealed class GridLayout : Component
{
    [TemplateField] public Vector2 CellSize { get; set; }
    [TemplateField] public Vector2 Spacing { get; set; }
    [TemplateField] public Insets Padding { get; set; }
    [TemplateField] public GridLimit Limit { get; set; }
    [TemplateField] public int LimitCount { get; set; } = 1;
}

public sealed class RowLayout : Component
{
    [TemplateField] public float Spacing { get; set; }
    [TemplateField] public Insets Padding { get; set; }
}

public sealed class ColumnLayout : Component
{
    [TemplateField] public float Spacing { get; set; }
    [TemplateField] public Insets Padding { get; set; }
}

public enum Fit { Free, Preferred }
public sealed class SizeFitter : Component
{
    [TemplateField] public Fit Horizontal { get; set; }
    [TemplateField] public Fit Vertical { get; set; }
}

public enum AspectMode { Fit, Envelope }
public sealed class AspectFitter : Component
{
    [TemplateField] public AspectMode Mode { get; set; }
    [TemplateField] public float Ratio { get; set; } = 1;
}

public sealed class Mask : Component { [TemplateField] public bool Soft { get; set; } }

public enum EffectKind { Shadow, Outline, Gradient, Grey, Shine, Transition, Bloom }
public sealed class GraphicEffect : Component
{
    [TemplateField] public EffectKind Kind { get; set; }
    [TemplateField] public Color Color { get; set; } = Color.Black;
    [TemplateField] public Color Color2 { get; set; } = Color.White;
    [TemplateField] public float Factor { get; set; }
    public void Play() { }
    public void Stop() { }
}
