namespace Varno.Game.Heroes;

/// <summary>Names the motions that heroes show in menus, and puts them into their animators.</summary>
public static class VarnoAnimationHelper
{
    /// <summary>The three poses that fit a weapon, and the bundle that holds them.</summary>
    public static string[] GetStandByClips(string modelName, string animator, WeaponType weaponType, out string bundleName)
    {
        string weapon = weaponType switch
        {
            WeaponType.Buster => "buster", WeaponType.Spray => "spray", WeaponType.SprayHeavy => "sprayheavy", WeaponType.Melee => "saber",
            WeaponType.DualGun => "dualgun", WeaponType.MGun => "mgun", WeaponType.Gatling => "gatling", WeaponType.Launcher => "launcher", _ => "",
        };
        bundleName = $"model/animation/{weapon}/{AnimatorShort(animator)}";
        return [$"{weapon}_ui_idle_01_loop", $"{weapon}_ui_idle_02_loop", $"{weapon}_ui_idle_03_loop"];
    }

    public static string AnimatorShort(string animator)
    {
        if (animator.Contains("classic")) return "c";
        if (animator.Contains("female")) return "f";
        if (!animator.Contains("male")) Log.Error("there are no motions for the body " + animator);
        return "m";
    }

    public static string[] GetEyesClips(string animator, out string bundleName)
    {
        bundleName = "model/animation/face/" + AnimatorShort(animator);
        return ["face_eye_open", "face_eye_wink", "face_eye_close"];
    }

    /// <summary>How a hero introduces itself: a start, the loop that follows, and what it does once somebody has watched that for a while.</summary>
    public static string[] GetUniqueDebutName(string modelName, out string bundleName)
    {
        bundleName = "model/animation/character/" + modelName;
        string hero = modelName.Replace("_000", "");
        return [hero + "_ui_debut_start", hero + "_ui_debut_loop", hero + "_ui_debut_loop_egg"];
    }

    /// <summary>The same states with other clips in the places "1", "2" and so on.</summary>
    public static OverrideController OverrideRuntimeAnimClip(AnimatorController baseController, string bundleName, string[] clips)
    {
        var controller = new OverrideController(baseController);
        OverrideRuntimeAnimClip("", controller, bundleName, clips);
        return controller;
    }

    public static void OverrideRuntimeAnimClip(string header, OverrideController controller, string bundleName, string[] clips)
    {
        for (int i = 0; i < clips.Length; i++) controller[header + (i + 1)] = AssetsBundleManager.Instance.GetAssetSync<AnimationClip>(bundleName, clips[i]);
    }
}
