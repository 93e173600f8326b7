namespace Varno.Screens.Heroes;

/// <summary>Tiri or a hero beside a screen's content, and what they say, letter by letter.</summary>
public sealed class StandTalk : Component
{
    private const float LetterTime = 0.05f;
    private const string Tiri = "ch_navi_0";

    [Bound] private RectTransform stParent = null!;
    [Bound] private ModelFigure hero = null!;
    [Bound] private SceneObject goDialog = null!;
    [Bound] private Text textDialog = null!;

    private StandNaviDb? _tiri;
    private Routine? _speech;
    private int _mood;

    /// <summary>Whether the words are on show; who says them stays.</summary>
    public bool IsTalking { set => goDialog.IsOn = value; }

    public void ShowTiri(Callback? touched = null)
    {
        hero.SceneObject.IsOn = false;
        string bundle = string.Format(System.Globalization.CultureInfo.InvariantCulture, AssetBundleScriptableObject.Instance.m_skeletal_chdb, Tiri);
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(bundle, Tiri + "_db", template =>
        {
            if (!Exists(this) || Exists(_tiri)) return;
            _tiri = template?.Copy(stParent).Get<StandNaviDb>();
            if (_tiri is null) return;
            _tiri.Transform.LocalScale = new(stParent.Rect.Height / _tiri.SceneObject.Rect!.Rect.Height);
            _tiri.Setup(StandNaviDb.NAVI_DB_TYPE.NORMAL, 0, touched);
            _tiri.Play(_mood, 1);
        }, AssetsBundleManager.AssetKeepMode.KEEP_IN_SCENE);
    }

    public void ShowHero(int id)
    {
        if (Exists(_tiri)) Remove(_tiri!.SceneObject);
        _tiri = null;
        hero.SceneObject.IsOn = true;
        hero.Show(id, Tables.GetCharacterTable(id)?.n_INIT_WEAPON1 ?? 0);
    }

    /// <param name="mood">Tiri's motion to it.</param>
    public void Say(string text, int mood = 0)
    {
        if (_speech is { } before) StopRoutine(before);
        _speech = StartRoutine(Type(text));
        _mood = mood;
        _tiri?.Play(mood, 1);
    }

    private IEnumerator<Wait?> Type(string text)
    {
        for (int shown = 0; shown <= text.Length; shown++)
        {
            textDialog.Value = text[..shown];
            yield return Wait.Seconds(LetterTime);
        }
    }
}
