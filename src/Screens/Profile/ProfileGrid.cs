/*
 * Shows a set of things as a grid of copied cells, at most six of them until the player unfolds
 * it. Show keeps the cell, the count and a drawing callback that holds the list; Fill works from
 * these alone, so OnClickMore can fill again without being given the things. Show therefore has to
 * come first.
 */
namespace Varno.Screens.Profile;

/// <summary>Things of one kind that a player has: a few of them, or all.</summary>
public sealed class ProfileGrid : Component
{
    private const int Few = 6;

    [Bound] private GridLayout cells = null!;
    [Bound] private SceneObject btnMore = null!;
    [Bound] private Text textTitle = null!, textCount = null!, textMore = null!;

    private readonly List<SceneObject> _shown = [];
    private RectTransform _cell = null!;
    private Action<SceneObject, int>? _draw;
    private int _count;
    private bool _isOpen;

    public void Name(string key) => SceneObject.Name = textTitle.Key = key;

    /// <summary>Begins folded, and stays as the player leaves it. Without anything in it there is no grid.</summary>
    public void Show<T>(IReadOnlyList<T> things, RectTransform cell, int columns, Action<SceneObject, T> draw)
    {
        (_cell, _count, _draw) = (cell, things.Count, (place, i) => draw(place, things[i]));
        (cells.CellSize, cells.LimitCount) = (cell.SizeDelta, columns);
        SceneObject.IsOn = _count > 0;
        textCount.Value = _count.Grouped();
        Fill();
    }

    private void Fill()
    {
        btnMore.IsOn = _count > Few;
        textMore.Key = _isOpen ? "PROFILE_LESS" : "PROFILE_MORE";
        int wanted = _isOpen ? _count : Math.Min(_count, Few);
        while (_shown.Count < wanted) _shown.Add(_cell.SceneObject.Copy(cells.Transform));
        // Copies stay for later use, so a shorter list leaves some over: with 6 copies and 4
        // things the last two are switched off and not drawn, as index 4 lies past the end.
        for (int i = 0; i < _shown.Count; i++)
        {
            _shown[i].IsOn = i < wanted;
            if (i < wanted) _draw!(_shown[i], i);
        }
    }

    public void OnClickMore()
    {
        _isOpen = !_isOpen;
        VarnoUIBase.PlayUISE(_isOpen ? SystemSE.SIDE_OPEN : SystemSE.SIDE_CLOSE);
        Fill();
        UIManager.Instance.CoverPress();
    }
}
