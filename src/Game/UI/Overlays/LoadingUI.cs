namespace Varno.Game;

/// <summary>Stands before everything while scenes change: a plain sheet, or a page with a tip and a bar.</summary>
public sealed class LoadingUI : Component
{
    private SceneObject? _content;
    private CanvasGroup? _group;

    public bool IsOpen => EngineObject.Exists(_content);

    public void ActiveUI(Callback? callback, VarnoSceneManager.LoadingType type, float fadeInTime)
    {
        if (IsOpen)
        {
            callback.CheckTargetToInvoke();
            return;
        }
        _content = type is VarnoSceneManager.LoadingType.DEFAULT or VarnoSceneManager.LoadingType.BLACK or VarnoSceneManager.LoadingType.WHITE ? Sheet(type) : Page(type);
        _group = _content.GetOrAdd<CanvasGroup>();
        _group.Alpha = 0;
        _group.TweenAlpha(1, fadeInTime).IgnoreTimeScale().OnComplete(() => callback.CheckTargetToInvoke());
    }

    private SceneObject Sheet(VarnoSceneManager.LoadingType type)
    {
        var sheet = new SceneObject("Sheet", new RectTransform());
        sheet.Transform.SetParent(Transform, false);
        sheet.Layer = Layers.Number("UI");
        sheet.Rect!.Stretch();
        var image = sheet.Add<Image>();
        (image.Color, image.RaycastTarget) = (type == VarnoSceneManager.LoadingType.WHITE ? Theme.Color("porcelain") : Theme.Color("night"), true);
        return sheet;
    }

    private SceneObject Page(VarnoSceneManager.LoadingType type)
    {
        if (Layouts.Create<LoadingPage>("UI_TipLoading", Transform) is not { } page) return Sheet(type);
        page.Setup(type);
        return page.SceneObject;
    }

    public void DisableUI(Callback? callback, float fadeTime)
    {
        if (!IsOpen)
        {
            callback.CheckTargetToInvoke();
            return;
        }
        SceneObject leaving = _content!;
        _group!.TweenAlpha(0, fadeTime).IgnoreTimeScale().OnComplete(() =>
        {
            EngineObject.Remove(leaving);
            _content = null;
            callback.CheckTargetToInvoke();
        });
    }
}

/// <summary>A tip, and a bar that adds up how far scene, bundles and stage are.</summary>
public class LoadingPage : Component
{
    [Bound] protected Text textTip = null!;
    [Bound] protected Slider bar = null!;

    private float _sceneShare, _assetShare, _stageShare, _scene, _assets, _stage;

    public void Setup(VarnoSceneManager.LoadingType type)
    {
        (_sceneShare, _assetShare, _stageShare) = type switch
        {
            VarnoSceneManager.LoadingType.STAGE => (0.5f, 0f, 0.5f),
            VarnoSceneManager.LoadingType.FULL => (0f, 1f, 0f),
            VarnoSceneManager.LoadingType.PATCH => (0.2f, 0.8f, 0f),
            _ => (1f, 0f, 0f),
        };
        List<LOCALIZATION_TABLE> tips = [.. VarnoTextDataManager.Instance.TIP_TABLE_DICT.Values];
        if (tips.Count > 0) textTip.Value = LocalizationManager.Instance.GetText(tips[LooseRandom.Range(0, tips.Count)]);
    }

    protected override void OnEnabled()
    {
        GenericEventManager.Instance.AttachEvent<float>(EventManager.ID.UPDATE_SCENE_PROGRESS, SceneMoved);
        GenericEventManager.Instance.AttachEvent<float>(EventManager.ID.UPDATE_LOADING_PROGRESS, AssetsMoved);
        GenericEventManager.Instance.AttachEvent<float>(EventManager.ID.UPDATE_STAGE_RES_PROGRESS, StageMoved);
    }

    protected override void OnDisabled()
    {
        GenericEventManager.Instance.DetachEvent<float>(EventManager.ID.UPDATE_SCENE_PROGRESS, SceneMoved);
        GenericEventManager.Instance.DetachEvent<float>(EventManager.ID.UPDATE_LOADING_PROGRESS, AssetsMoved);
        GenericEventManager.Instance.DetachEvent<float>(EventManager.ID.UPDATE_STAGE_RES_PROGRESS, StageMoved);
    }

    private void SceneMoved(float part) => Show(_scene = part);
    private void AssetsMoved(float part) => Show(_assets = part);
    private void StageMoved(float part) => Show(_stage = part);
    private void Show(float _) => bar.Value = Math.Clamp(_scene * _sceneShare + _assets * _assetShare + _stage * _stageShare, 0, 1);
}
