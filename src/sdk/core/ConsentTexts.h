/*
 * Holds the words of the consent dialog as one constant table with a row for each language. A
 * reader searches the rows for the player's language and takes all three texts from the same row,
 * so that sentence, link and button match. The row for 0 must stay first, because it is the one
 * used when the search finds nothing. The texts are string literals, so the pointers stay valid
 * for the whole run and nobody may free them.
 */
#pragma once

// clang-format off

// The texts of the consent dialog. `language` is the number that `engine::Device::language` returns. Players
// with a language that is missing here read the first entry.
inline constexpr struct {
    // The key of the row, not its position. The numbers 6 and 13 have no row, so the row for 7 is
    // at index 6 and the row for 14 at index 12. Indexing the table with the language would
    // therefore pick a wrong text for 7 and above, and could run past the end.
    int language;
    // `link` is a text of its own and need not occur in `sentence`. In the row for 4 the sentence
    // says "Datenschutzrichtlinie", but the link says "Datenschutz-Bestimmungen". Code that looks
    // for the link inside the sentence would fail there.
    const char *sentence, *link, *button;
} consentTexts[] = {
    {0, "To continue, you need to confirm that you have read and agree to our Privacy Policy", "Privacy Policy", "Accept"},
    {1, "要继续游戏，您需要确认您已经阅读并且同意我们的《隐私政策》", "隐私政策", "接受"},
    {2, "Pour continuer, vous devez confirmer que vous avez lu et accepté notre Politique de confidentialité", "Politique de confidentialité", "Acceptez"},
    {3, "Per continuare, è necessario confermare di aver letto e accettato la nostra Informativa sulla privacy", "Informativa sulla privacy", "accettare"},
    {4, "Um fortzufahren, müssen Sie bestätigen, dass Sie unsere Datenschutzrichtlinie gelesen haben und ihr zustimmen", "Datenschutz-Bestimmungen", "Akzeptieren"},
    {5, "Para continuar, debe confirmar que ha leído y acepta nuestra Política de privacidad", "Política de privacidad", "Aceptar"},
    {7, "Чтобы продолжить, вам необходимо подтвердить, что вы прочитали и согласны с нашей Политикой конфиденциальности", "политика конфиденциальности", "принимать"},
    {8, "계속하려면 개인 정보 보호 정책을 읽고 동의했는지 확인해야합니다.", "개인 정보 보호 정책", "동의"},
    {9, "続行するには、あなたが私たちのプライバシーポリシーを読み、同意したことを確認する必要があります", "プライバシーポリシー", "同意する"},
    {10, "A folytatáshoz meg kell erősítenie, hogy elolvastad és elfogadtad az adatvédelmi irányelveinket", "Adatvédelmi irányelvek", "elfogad"},
    {11, "Para continuar, você precisa confirmar que leu e concorda com nossa Política de Privacidade", "Política de Privacidade", "Aceitar"},
    {12, "للمتابعة ، تحتاج إلى تأكيد أنك قد قرأت سياسة الخصوصية الخاصة بنا وتوافق عليها", "سياسة الخصوصية", "قبول"},
    {14, "Aby kontynuować, musisz potwierdzić, że przeczytałeś i akceptujesz naszą Politykę prywatności", "Polityka prywatności", "Akceptuj"},
    {15, "Devam etmek için Gizlilik Politikamızı okuduğunuzu ve kabul ettiğinizi onaylamanız gerekir", "Gizlilik Politikası", "Kabul etmek"},
    {16, "Щоб продовжити, потрібно підтвердити, що прочитали та погоджуєтеся з нашою Політикою конфіденційності", "Політика конфіденційності", "Прийміть"},
    {17, "Pentru a continua, trebuie să confirmați că ați citit și sunteți de acord cu Politica de confidențialitate", "Politica de confidentialitate", "Accept"},
    {18, "За да продължите, трябва да потвърдите, че сте прочели и приемете нашата Декларация за поверителност", "Правила за поверителност", "приемам"},
    {19, "หากต้องการดำเนินการต่อคุณต้องยืนยันว่าคุณได้อ่านและยอมรับนโยบายส่วนบุคคลของเราแล้ว", "นโยบายส่วนบุคคล", "ยอมรับ"},
    {20, "जारी रखने के लिए, आपको यह पुष्टि करने की आवश्यकता है कि आपने हमारी गोपनीयता नीति को पढ़ लिया है और उससे सहमत हूं", "गोपनीयता नीति", "स्वीकार करना"},
    {21, "Untuk meneruskan, anda perlu mengesahkan bahawa anda telah membaca dan bersetuju dengan Dasar Privasi kami", "Dasar Privasi", "Terima"},
    {22, "Untuk melanjutkan, Anda perlu mengonfirmasi bahwa Anda telah membaca dan menyetujui Kebijakan Privasi kami", "Kebijakan Privasi", "Terima"},
    {23, "Để tiếp tục, bạn cần xác nhận rằng bạn đã đọc và đồng ý với Chính sách bảo mật của chúng tôi", "Chính sách bảo mật", "Chấp nhận"},
    {24, "Upang magpatuloy, kailangan mong kumpirmahin na iyong nabasa at sumang-ayon sa aming Patakaran sa Pagkapribado", "Patakaran sa Pagkapribado", "Tanggapin"},
};
// clang-format on
