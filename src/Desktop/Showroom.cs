using System.Numerics;
using Varno.Game;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>Places models, clips and effects by a short text and saves pictures of them: how whoever makes them sees what they made. docs/showroom.md tells the lines.</summary>
internal static class Showroom
{
    /// <summary>Texts that were told of: they shrank too far for their places, or lost letters.</summary>
    private static readonly HashSet<string> Tight = [];

    public static int Run(Options options)
    {
        Camera camera = new SceneObject("camera").Add<Camera>();
        camera.Transform.Position = new(0, 1.85f, -15);
        camera.Background = Color.Hex("38699A");
        ShowroomTexts.Read("en");
        TextLine[] lines = [.. TextLine.Of(options.Show, File.ReadAllText(options.Show))];
        int repeated = Array.FindIndex(lines, line => line[0] == "languages");
        try
        {
            foreach (TextLine line in repeated < 0 ? lines : lines[..repeated]) Read(line, camera, options);
            // What follows plays once in each of them.
            if (repeated >= 0)
                foreach (string language in lines[repeated].Words[1..])
                {
                    Speak(language);
                    foreach (TextLine line in lines[(repeated + 1)..]) Read(line, camera, options, "-" + language);
                }
            return 0;
        }
        catch (FormatException e)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    private static void Speak(string language)
    {
        if (LocalizationManager.HasInstance) Texts.ChooseLanguage(Array.Find(LocalizationScriptableObject.languagePopupInfos, i => i.Code == language)!.languageEnum);
        // Last, as it also knows the texts of tables.
        ShowroomTexts.Read(language);
    }

    private static void Read(TextLine line, Camera camera, Options options, string suffix = "")
    {
        switch (line[0])
        {
            case "camera":
                camera.Transform.Position = new(line.Number(1), line.Number(2), line.Number(3));
                if (line.Count > 4) camera.FieldOfView = line.Number(4);
                break;
            case "back":
                camera.Background = Color.Hex(line[1]);
                break;
            case "rate":
                Screen.SetRate(line.Number(1));
                break;
            case "clear":
                Clear(camera);
                break;
            case "picture":
                SpriteRenderer picture = new SceneObject(line[1]).Add<SpriteRenderer>();
                (picture.SpriteName, picture.Size) = (line[1], new(line.Number(5), line.Number(6)));
                picture.Transform.Position = new(line.Number(2), line.Number(3), line.Number(4));
                SetValues(line, picture);
                break;
            case "model":
                Place(line, 0, Option(line, "at") ?? 0);
                break;
            case "moments":
                for (int i = 0; i < 8; i++) Place(line, 1.9f * i * (Option(line, "size") ?? 1), i / 8f);
                break;
            case "effect":
                SceneObject effect = (Templates.Find(line[1]) ?? EffectLibrary.Build(line[1])).Copy(new Vector3(line.Number(2), line.Number(3), -0.5f), Quaternion.Identity);
                if (Option(line, "size") is { } size) effect.Transform.LocalScale *= size;
                Play(effect);
                break;
            case "weather":
                SetWeather(line);
                break;
            case "screen":
                if (Layouts.Create<Component>(line[1], Stage()) is not { } made) throw line.Fault($"there is no screen \"{line[1]}\"");
                ShowroomTexts.Open(made, line.Words[2..]);
                break;
            case "game":
                Begin(options, camera);
                break;
            case "stage":
                if (!VarnoGameManager.HasInstance) Begin(options, camera);
                ShowroomStage.Show(line, options.Shots);
                break;
            case "bundle":
                bool loaded = false;
                AssetsBundleManager.Instance.LoadAssets([line[1]], () => loaded = true);
                while (!loaded) EngineHost.RunFrame(1 / 60f);
                break;
            case "language":
                Speak(line[1]);
                break;
            case "pointer":
                Pointers.Feed(0, new(line.Number(1) * UiSpace.PixelsPerPoint, Screen.Height - line.Number(2) * UiSpace.PixelsPerPoint), line[3] == "down");
                break;
            case "wait":
                for (float left = line.Number(1); left > 0; left -= 1 / 60f) EngineHost.RunFrame(1 / 60f);
                break;
            case "shot":
                Tour.TellTightTexts(line[1] + suffix, Tight);
                Screen.Save(Path.Combine(options.Shots, line[1] + suffix + ".png"));
                EngineHost.RunFrame(0);
                break;
            default:
                throw line.Fault($"\"{line[0]}\" is no line of a showroom");
        }
    }

    private static void Clear(Camera camera)
    {
        foreach (SceneObject o in Scenes.Active.Roots.ToArray())
            if (o != camera.SceneObject) EngineObject.RemoveNow(o);
    }

    /// <summary>Starts the game as far as its title, so that screens find tables, texts and pictures.</summary>
    private static void Begin(Options options, Camera camera)
    {
        camera.SceneObject.KeepAcrossScenes();
        Program.OpenContent(options);
        Scenes.Load("splash");
        while (!UIManager.HasInstance || !UI.IsOpen(TitleScreens.Title)) EngineHost.RunFrame(1 / 60f);
        UIManager.Instance.CloseAllUI();
        for (int i = 0; i < 90; i++) EngineHost.RunFrame(1 / 60f);
        Clear(camera);
    }

    private static Transform Stage()
    {
        if (Scenes.FindObject("Screens") is { } known) return known.Transform;
        var stage = new SceneObject("Screens", new RectTransform());
        stage.Add<Canvas>();
        return stage.Transform;
    }

    private static void Place(TextLine line, float right, float at)
    {
        SceneObject o = (ModelLibrary.Build(line[1]) ?? throw line.Fault($"there is no model \"{line[1]}\"")).Copy();
        o.Transform.Position = new(line.Number(2) + right, line.Number(3), 0);
        // Seen from the side, turned a little toward the viewer so that the face shows.
        float toward = Option(line, "toward") ?? 25;
        o.Transform.Euler = new(0, line.Find("left") > 0 ? -(90 + toward) : 90 + toward, 0);
        if (Option(line, "size") is { } size) o.Transform.LocalScale = new(size);
        Figure figure = o.Get<Figure>()!;
        (figure.ShadowWidth, figure.ShadowPlace) = (Option(line, "shadow") ?? 1, Option(line, "ground") is { } ground ? new(o.Transform.Position.X, ground) : null);
        int equip = (int)(Option(line, "equip") ?? 0);
        if (line.Find("weapon") is > 0 and int w)
        {
            SceneObject model = ModelLibrary.Build(line[w + 1]) ?? throw line.Fault($"there is no weapon \"{line[w + 1]}\"");
            foreach (string hand in equip switch { 4 or 6 => ["R WeaponPoint"], 5 => ["L WeaponPoint", "R WeaponPoint"], _ => new[] { "L WeaponPoint" } })
                model.Copy(o.Transform.FindDeep(hand)).Get<Figure>()!.ShadowWidth = 0;
        }
        if (line.Find("clip") is > 0 and int c)
        {
            Animator animator = o.GetOrAdd<Animator>();
            if (equip > 0)
            {
                animator.Controller ??= ModelLibrary.Controller("NewEmptyController");
                animator.SetFloat(NameHash.Of("fEquip"), equip);
            }
            if (Option(line, "aim") is { } aim) animator.SetFloat(NameHash.Of("fDirection"), aim);
            animator.Play(NameHash.Of(line[c + 1]), 0, at);
            animator.Speed = Option(line, "speed") ?? 0;
        }
        CharacterMaterial material = o.Get<CharacterMaterial>()!;
        SetValues(line, o.GetAllBelow<SkinnedRenderer>(includeOff: true));
        Act(line, o, material);
    }

    private static void SetValues(TextLine line, params Renderer[] renderers)
    {
        var values = new PropertyBlock();
        renderers[0].GetProperties(values);
        foreach (string word in line.Words)
            if (word.StartsWith('_') && word.Split('=') is [var name, var value])
                if (TextLine.TryNumber(value, out float number)) values.Set(Shaders.Id(name), number);
                else values.Set(Shaders.Id(name), Color.Hex(value));
        foreach (Renderer r in renderers) r.SetProperties(values);
    }

    /// <summary>What models do in battle without any motion.</summary>
    private static void Act(TextLine line, SceneObject o, CharacterMaterial material)
    {
        if (Option(line, "look") is { } look) material.UpdateTex((int)look);
        if (line.Find("hidden") > 0) material.DisappearX();
        if (line.Find("appear") > 0) material.Appear();
        if (line.Find("disappear") > 0) material.Disappear();
        if (line.Find("hurt") > 0) material.Hurt();
        if (line.Find("blink") > 0)
        {
            // The tables, which tell how long, are not read here.
            VarnoConst.PVE_IFRAME_DURATION = 1000;
            material.Invincible();
        }
        if (Option(line, "slash") is { } kind)
        {
            SlashEfx slash = new SceneObject("slash").Add<SlashEfx>();
            bool left = line.Find("left") > 0;
            var fighter = new SceneObject("fighter");
            fighter.Transform.Position = o.Transform.Position;
            slash.InitSlashData("moon_ladle", fighter.Transform, 1);
            slash.ActivateMeleeEffect((SlashType)(int)kind, Rotations.Euler(0, left ? 180 : 0, 0));
        }
        if (line.Find("chip") > 0)
        {
            ChipSystem chip = Templates.Find("chip_effect")!.Copy(o.Transform).Get<ChipSystem>()!;
            chip.SetWeaponMesh([]);
            chip.ActiveChipSkill(true);
        }
    }

    /// <summary>Effects with a class wait until somebody starts them.</summary>
    private static void Play(SceneObject effect)
    {
        effect.Get<FxBase>()?.Active();
        effect.Get<psSwingTarget>()?.SetEffect(8, Theme.Color("gold"), Theme.Color("ember").Fade(0.6f), 9, 1);
        effect.Get<CameraEffectControllerBase>()?.Play();
    }

    private static void SetWeather(TextLine line)
    {
        if (!Enum.TryParse(line[1], ignoreCase: true, out WeatherSystem.Weath_Type kind)) throw line.Fault($"there is no weather \"{line[1]}\"");
        new SceneObject("weather").Add<WeatherSystem>().WeatherType = kind;
        for (int i = 0; i < 2; i++) EngineHost.RunFrame(1 / 60f);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.WEATHER_SYSTEM_CTRL, true, line.Count > 2 ? (int)line.Number(2) : 4, false);
    }

    private static float? Option(TextLine line, string key) => line.Find(key) is > 0 and int i ? line.Number(i + 1) : null;
}
