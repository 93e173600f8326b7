using Varno.Game.Stages;
using Varno.Screens.Heroes;

namespace Varno.Screens.Stories;

/// <summary>Who speaks: a head beside the words, or a whole figure behind them.</summary>
public partial class DialogUI
{
    private const float Entrance = 0.25f, Way = 80, Darkness = 0.6f;
    private const int Whole = 1, OwnHeroSpeaks = 2, Vermil = 1, OwnTune = 6;

    /// <summary>Heads look to the right; the first place shows them so, all others mirrored.</summary>
    [Bound] protected RectTransform[] transHeads = [];
    [Bound] protected RectTransform[] transSt = [];

    /// <summary>Shows nothing while somebody tells a story.</summary>
    [Bound] protected RectTransform namePlate = null!;
    [Bound] protected Text textName = null!;

    /// <summary>The Warden of the stage. Once he has spoken he stays, since the others answer him.</summary>
    [Bound] private BossPicture warden = null!;
    /// <summary>Behind his picture the stage is dark: he stands there himself, often in the same place.</summary>
    [Bound] private Image dusk = null!;

    /// <summary>The player's own hero, where Vermil's face would be wrong.</summary>
    [Bound] private ModelFigure hero = null!;
    [Bound] private RectTransform heroPlace = null!;

    private SceneObject? face;
    /// <summary>How far the name's middle is from the side of the window.</summary>
    private float? _aside;

    /// <summary>Who has no face in a stage is its Warden; empty for everybody else.</summary>
    private static string WardenOf(SCENARIO_TABLE row) =>
        row.w_NAME.IsNullString() && row.s_HEAD.IsNullString() && VarnoSceneManager.Instance.IsBattleScene
        && StageHelper.Instance.LastStage is { } stage && !stage.w_BOSS_INTRO.IsNullString() ? stage.w_BOSS_INTRO : "";

    /// <summary>Whoever plays answers for the Menders. Vermil is drawn; of all others their model is shown. Null for lines of somebody else.</summary>
    private static CHARACTER_TABLE? OwnHero(SCENARIO_TABLE row) =>
        row.n_HEAD_TYPE == OwnHeroSpeaks && StageHelper.Instance.GetStageCharacterStruct().StandbyChara is not Vermil and var own ? Tables.GetCharacterTable(own) : null;

    /// <summary>At home he stands there himself.</summary>
    private static bool IsSeen(SCENARIO_TABLE row) => row.n_HEAD_TYPE == OwnHeroSpeaks && VarnoSceneManager.Instance.IsActiveScene(VarnoSceneManager.SCENE_NAME_HOMETOP);

    private static string NameOf(SCENARIO_TABLE row)
    {
        if (OwnHero(row) is { } own) return Tables.GetHeroName(own.n_ID);
        if (WardenOf(row) is { Length: > 0 } boss) return Texts.GetStr("BOSS_NAME_" + boss);
        string key = row.w_NAME.IsNullString() ? "SPEAKER_" + row.s_HEAD.Split(',')[^1].ToUpperInvariant() : row.w_NAME;
        Dictionary<string, LOCALIZATION_TABLE> names = VarnoTextDataManager.Instance.SCENARIOTEXT_TABLE_DICT;
        return names.ContainsKey(key) ? VarnoGameUtility.GetL10nValue(names, key) : "";
    }

    /// <summary>Once whoever speaks stands there, it is ready.</summary>
    private void ShowSpeaker(SCENARIO_TABLE row, Action ready)
    {
        bool isSeen = IsSeen(row);
        ShowName(row, isSeen);
        CHARACTER_TABLE? own = OwnHero(row);
        heroPlace.SceneObject.IsOn = own is not null && !isSeen;
        string[] head = own is null ? row.s_HEAD.Split(',') : [""];
        bool stays = Exists(face) && face.Name == head[^1];
        if (stays) UpdateFaceState(row);
        else
        {
            if (Exists(face)) EngineObject.Remove(face);
            face = null;
            if (own is not null) Audio.Play(AudioLib.GetVoice(own), OwnTune);
        }
        if (stays || isSeen) ready();
        else if (own is not null) ShowHero(own, row.n_LOCATION, ready);
        else if (head[0].IsNullString()) ShowWarden(row, ready);
        else ShowFace(row, head[0], head[^1], ready);
    }

    /// <summary>On the side of the face, or below whoever stands there.</summary>
    private void ShowName(SCENARIO_TABLE row, bool isSeen)
    {
        textName.Value = NameOf(row);
        namePlate.SceneObject.IsOn = textName.Value.Length > 0;
        _aside ??= namePlate.AnchoredPosition.X;
        float side = isSeen ? 0.5f : row.n_LOCATION == 0 ? 0 : 1;
        (namePlate.AnchorMin, namePlate.AnchorMax) = (namePlate.AnchorMin with { X = side }, namePlate.AnchorMax with { X = side });
        namePlate.AnchoredPosition = namePlate.AnchoredPosition with { X = _aside.Value * (1 - 2 * side) };
    }

    private void ShowHero(CHARACTER_TABLE own, int location, Action ready)
    {
        heroPlace.SetParent(transSt[Math.Clamp(location, 0, transSt.Length - 1)], keepWorld: false);
        heroPlace.LocalScale = new(location == 0 ? 1 : -1, 1, 1);
        hero.Show(own.n_ID, StageHelper.Instance.GetStageCharacterStruct().MainWeaponID);
        Enter(heroPlace.SceneObject, location, ready);
    }

    private void ShowWarden(SCENARIO_TABLE row, Action ready)
    {
        warden.Transform.LocalScale = new(row.n_FLIP == 1 ? -1 : 1, 1, 1);
        string name = WardenOf(row);
        if (name.Length == 0 || warden.SceneObject.IsOn) ready();
        else
        {
            warden.SceneObject.IsOn = true;
            dusk.TweenAlpha(Darkness, Entrance);
            warden.Show(name);
            Enter(warden.SceneObject, row.n_LOCATION, ready);
        }
    }

    private void ShowFace(SCENARIO_TABLE row, string file, string asset, Action ready)
    {
        AssetBundleScriptableObject paths = AssetBundleScriptableObject.Instance;
        string bundle = string.Format(System.Globalization.CultureInfo.InvariantCulture, row.n_HEAD_TYPE != Whole ? paths.m_texture_scenario : paths.m_texture_2d_stand_st, file);
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(bundle, asset, picture =>
        {
            if (!Exists(this) || _isOver) return;
            if (picture is null) ready();
            else
            {
                face = picture.Copy(Transform);
                face.Name = asset;
                UpdateFaceState(row);
                Enter(face, row.n_LOCATION, ready);
            }
        });
    }

    private void UpdateFaceState(SCENARIO_TABLE row)
    {
        bool isHead = row.n_HEAD_TYPE != Whole;
        RectTransform[] places = isHead ? transHeads : transSt;
        face!.Transform.SetParent(places[Math.Clamp(row.n_LOCATION, 0, places.Length - 1)], keepWorld: false);
        if (!isHead) return;
        bool mirrored = row.n_LOCATION != 0 && !(row.n_LOCATION == 1 && row.n_FLIP == 1);
        face.Transform.LocalEuler = new(0, mirrored ? 180 : 0, 0);
        face.Get<FaceController>()?.UpdateState(row.n_EYE);
    }

    /// <summary>Comes in from its own side.</summary>
    private static void Enter(SceneObject who, int location, Action ready)
    {
        CanvasGroup group = who.GetOrAdd<CanvasGroup>();
        float from = location == 0 ? -Way : Way;
        Show(0);
        Tweens.Value(who, 0f, 1f, Entrance, Show).With(Ease.CubicOut).OnComplete(ready);

        void Show(float part)
        {
            group.Alpha = part;
            who.Transform.LocalPosition = new(from * (1 - part), 0, 0);
        }
    }
}

/// <summary>A head whose eyes can look different ways.</summary>
public sealed class FaceController : Component
{
    /// <summary>One for each look of the eyes.</summary>
    [Bound(Optional = true)] private SceneObject[] sprEyes = [];

    public void UpdateState(int n)
    {
        for (int i = 0; n < sprEyes.Length && i < sprEyes.Length; i++) sprEyes[i].IsOn = i == n;
    }
}
