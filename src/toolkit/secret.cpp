#include "secret.h"
#include <QCryptographicHash>
#include <QFile>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <memory>
#include <stdexcept>

static const QString mark = "cifrada:";
static constexpr int nonceSize = 12, tagSize = 16;

static const unsigned char *bytes(const QByteArray &b) { return reinterpret_cast<const unsigned char *>(b.constData()); }
static unsigned char *bytes(QByteArray &b) { return reinterpret_cast<unsigned char *>(b.data()); }

static QByteArray keyIn(const QString &path)
{
    QFile file(path);
    const QByteArray text = file.open(QFile::ReadOnly) ? file.readAll().trimmed() : QByteArray();
    if (text.size() < 32)
        throw std::runtime_error("Falta la clave de cifrado de esta instalación: " + path.toStdString());
    return QCryptographicHash::hash(text, QCryptographicHash::Sha256);
}

// AES-256-GCM; the tag is written when encrypting and checked when decrypting.
static bool crypt(bool encrypt,
    const QByteArray &key,
    const QByteArray &nonce,
    const QByteArray &owner,
    QByteArray &text,
    QByteArray &tag)
{
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> c(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    int n = 0;
    unsigned char rest[16];
    return EVP_CipherInit_ex(c.get(), EVP_aes_256_gcm(), nullptr, bytes(key), bytes(nonce), encrypt)
        && EVP_CipherUpdate(c.get(), nullptr, &n, bytes(owner), int(owner.size()))
        && EVP_CipherUpdate(c.get(), bytes(text), &n, bytes(std::as_const(text)), int(text.size()))
        && (encrypt || EVP_CIPHER_CTX_ctrl(c.get(), EVP_CTRL_GCM_SET_TAG, tagSize, tag.data()))
        && EVP_CipherFinal_ex(c.get(), rest, &n)
        && (!encrypt || EVP_CIPHER_CTX_ctrl(c.get(), EVP_CTRL_GCM_GET_TAG, tagSize, tag.data()));
}

QString locked(const QString &secret, const QString &owner, const QString &keyFile)
{
    QByteArray text = secret.toUtf8(), nonce(nonceSize, 0), tag(tagSize, 0);
    if (RAND_bytes(bytes(nonce), nonceSize) != 1 || !crypt(true, keyIn(keyFile), nonce, owner.toUtf8(), text, tag))
        throw std::runtime_error("No se pudo cifrar la contraseña.");
    return mark + (nonce + tag + text).toBase64(QByteArray::OmitTrailingEquals);
}

QString unlocked(const QString &stored, const QString &owner, const QString &keyFile)
{
    if (!stored.startsWith(mark)) return stored;
    const QByteArray all = QByteArray::fromBase64(stored.mid(mark.size()).toLatin1());
    QByteArray text = all.mid(nonceSize + tagSize), tag = all.mid(nonceSize, tagSize);
    if (tag.size() != tagSize || !crypt(false, keyIn(keyFile), all.left(nonceSize), owner.toUtf8(), text, tag))
        throw std::runtime_error("La contraseña guardada no se puede descifrar aquí: escríbala de nuevo.");
    return text;
}

QString lockedOnce(const QString &stored, const QString &owner, const QString &keyFile)
{
    if (stored.isEmpty() || stored.startsWith(mark)) return stored;
    const QString safe = locked(stored, owner, keyFile);
    return safe.size() <= 100 ? safe : stored;
}

bool isPassword(const QString &typed, const QString &stored)
{
    if (!stored.startsWith("pbkdf2:")) return !stored.isEmpty() && typed == stored;
    const QByteArray text = typed.toUtf8(), salt = QByteArray::fromHex(stored.section(':', 1, 1).toLatin1());
    QByteArray hash(32, 0);
    return PKCS5_PBKDF2_HMAC(text.constData(), int(text.size()), bytes(salt), int(salt.size()), 100000, EVP_sha256(),
               int(hash.size()), bytes(hash)) &&
           hash == QByteArray::fromHex(stored.section(':', 2).toLatin1());
}
