namespace Varno.Game;

/// <summary>Rolls its items through a window that has room for one, with a rest after each.</summary>
public sealed class RollingContent : Component
{
    public enum ScrollDir { LeftToRight = 0, RightToLeft = 1, BottomToTop = 2, TopToBottom = 3 }
    public enum RollingState { Stop = 0, Rolling = 1, ChangeNext = 2, Spacing = 3, Continue = 4 }

    private static readonly Vector2[] Ways = [Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY];

    [TemplateField] public ScrollDir m_scrollDir = ScrollDir.BottomToTop;
    /// <summary>Seconds that a step takes, and seconds between two.</summary>
    [TemplateField] public float m_rollingSpeed = 1, m_spacingTime = 3;
    [TemplateField] public bool m_loop = true;
    [Bound] private RectTransform content = null!;
    /// <summary>Its children are what rolls.</summary>
    [Bound] public RectTransform m_sample = null!;

    private readonly List<RectTransform> _items = [];
    private float _passed;
    private int m_currentItem;

    public RollingState State { get; private set; }

    /// <summary>Takes over the items as they are now.</summary>
    public void Setup()
    {
        ClearItems();
        for (int i = 0; i < m_sample.ChildCount; i++)
        {
            SceneObject item = m_sample.Child(i).SceneObject.Copy(content);
            item.Rect!.Stretch();
            _items.Add(item.Rect);
        }
        m_sample.Show(false);
        Place(0);
    }

    public void StartRolling() => Begin(m_currentItem);

    private void Begin(int item)
    {
        (m_currentItem, _passed, State) = (item, 0, RollingState.Rolling);
        Place(0);
    }

    public void StopRolling() => (m_currentItem, State) = (0, RollingState.Stop);

    /// <summary>Throws the items away.</summary>
    public void Clear()
    {
        StopRolling();
        ClearItems();
        for (int i = m_sample.ChildCount - 1; i >= 0; i--) RemoveNow(m_sample.Child(i).SceneObject);
    }

    private void ClearItems()
    {
        foreach (RectTransform item in _items) RemoveNow(item.SceneObject);
        _items.Clear();
    }

    protected override void OnFrame()
    {
        if (State == RollingState.Stop || _items.Count == 0) return;
        _passed += GameTime.Delta;
        if (State == RollingState.Rolling)
        {
            Place(Math.Min(1, _passed / m_rollingSpeed));
            if (_passed < m_rollingSpeed) return;
            int next = (m_currentItem + 1) % _items.Count;
            if (m_loop) (m_currentItem, _passed, State) = (next, 0, RollingState.Spacing);
            else StopRolling();
        }
        else if (_passed >= m_spacingTime) Begin(m_currentItem);
    }

    /// <summary>The item in the window goes out as the next one comes in. A single one stays.</summary>
    private void Place(float part)
    {
        Vector2 way = Ways[(int)m_scrollDir] * SceneObject.Rect!.Rect.Size;
        int next = (m_currentItem + 1) % Math.Max(1, _items.Count);
        for (int i = 0; i < _items.Count; i++)
        {
            _items[i].SceneObject.IsOn = i == m_currentItem || i == next;
            _items[i].AnchoredPosition = _items.Count == 1 ? default : way * (i == m_currentItem ? part : part - 1);
        }
    }
}
