namespace Varno.Screens.Sparring;

/// <summary>One rank gives way to another: the old emblem goes, the new one comes, from above when it is higher.</summary>
public sealed class RankChange : Component
{
    private const float Look = .6f, Leave = .35f, Arrive = .45f, Stay = 2.6f;
    private const float Far = 420;

    [Bound] private RankIconBase before = null!, after = null!;
    [Bound] private CanvasGroup beforeGroup = null!, afterGroup = null!;
    [Bound] private Text textRank = null!;
    [Bound] private SceneObject root = null!, shine = null!;

    private Action? _done;

    /// <param name="text">What is said about the new rank.</param>
    /// <param name="done">What goes on after a while. If nothing does, the player has all the time to read it.</param>
    public void Play(HUNTERRANK_TABLE old, HUNTERRANK_TABLE now, string text, Action? done = null)
    {
        float from = now.n_ID > old.n_ID ? Far : -Far;
        // A step within a rank is stamped on when it comes, a new rank has a tune.
        bool isStep = from > 0 && now.n_MAIN_RANK == old.n_MAIN_RANK;
        (root.IsOn, _done, textRank.Value, shine.IsOn) = (true, done, "", false);
        before.Setup(old.n_MAIN_RANK, old.n_SUB_RANK);
        after.Setup(now.n_MAIN_RANK, now.n_SUB_RANK);
        Place(beforeGroup, 0, 1);
        Place(afterGroup, from, 0);
        Tweens.Value(this, 0, 1, Leave, part => Place(beforeGroup, -from * part, 1 - part)).Delay(Look).With(Ease.QuadIn);
        Tweens.Value(this, 0, 1, Arrive, part => Place(afterGroup, from * (1 - part), part)).Delay(Look + Leave).With(Ease.BackOut).OnComplete(() =>
        {
            (textRank.Value, shine.IsOn) = (text, from > 0);
            if (!isStep) return;
            VarnoUIBase.PlayUISE(SystemSE.STAMP);
            VarnoUIBase.PlayUISE(SystemSE.UPGRADE);
        });
        if (!isStep) VarnoUIBase.PlayUISE(from > 0 ? SystemSE.RANK_UP : SystemSE.RANK_DOWN);
        if (done is not null) Tweens.Call(this, Look + Leave + Arrive + Stay, Close);
    }

    private static void Place(CanvasGroup emblem, float height, float alpha)
    {
        emblem.SceneObject.Transform.LocalPosition = new(0, height, 0);
        emblem.Alpha = Math.Clamp(alpha, 0, 1);
    }

    /// <summary>Whoever has seen enough goes on.</summary>
    public void Close()
    {
        if (!root.IsOn) return;
        Tweens.CancelOwner(this);
        root.IsOn = false;
        if (_done is null) VarnoUIBase.PlayUISE(SystemSE.WINDOW_CLOSE);
        Action? done = _done;
        _done = null;
        done?.Invoke();
    }
}
